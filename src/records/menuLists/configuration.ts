import type { Id } from '#/core/ids';
import type { ModuleExtData } from '#/core/records';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { QueryValues } from '#/transport/query';

/** Where the records of a list come from, as a module or a page says. */
export interface ViewConfig {
  baseUrl?: string;
  method?: string;
  body?: unknown;
  params?: QueryValues;
  /** Counts the records of each state. */
  summaryUrl?: string;
  /** Registered name of the view that draws a record. */
  viewType?: string;
  simpleData?: boolean;
  /** Its rights are loaded before the records. */
  moduleCode?: string;
  [setting: string]: unknown;
}

/** Registered names of the views of which a page of records is made. */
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

/** What the server's menu says about the page of an entry. */
export const menuConfiguration = (menuId?: Id): MenuConfiguration => {
  if (menuId === undefined) return { config: {} };
  const { config, moduleCode } = AuthorityUtil.getMenuInfoById(menuId, storage.loadProject());
  return { config: { ...config }, moduleCode, extData: AuthorityUtil.getModuleInfoByMenuId(menuId)?.extData };
};
