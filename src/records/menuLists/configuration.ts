import type { Id } from '#/core/ids';
import type { ModuleExtData } from '#/core/records';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { QueryValues } from '#/transport/query';

/** The source of a list's records, as configured by a module or a page. */
export interface ViewConfig {
  baseUrl?: string;
  method?: string;
  body?: unknown;
  params?: QueryValues;
  /** URL that returns the number of records in each state. */
  summaryUrl?: string;
  /** Registered name of the view that draws a record. */
  viewType?: string;
  simpleData?: boolean;
  /** The module whose rights are loaded before the records. */
  moduleCode?: string;
  [setting: string]: unknown;
}

/** Registered names of the views that make up a page of records. */
export interface PageConfig {
  dataView?: string;
  headerBarView?: string;
  footerBarView?: string;
  floatBarView?: string;
  dataKey?: string;
  [setting: string]: unknown;
}

interface MenuConfiguration {
  config: Record<string, unknown>;
  extData?: ModuleExtData;
  moduleCode?: string;
}

/** The server's menu configuration for a page. */
export const menuConfiguration = (menuId?: Id): MenuConfiguration => {
  if (menuId === undefined) return { config: {} };
  const { config, moduleCode } = AuthorityUtil.getMenuInfoById(menuId, storage.loadProject());
  return { config: { ...config }, moduleCode, extData: AuthorityUtil.getModuleInfoByMenuId(menuId)?.extData };
};
