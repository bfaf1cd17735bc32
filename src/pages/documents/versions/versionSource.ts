/*
 * Turns a menu entry into the place its versions come from, and loads them from there.
 * `versionSource` reads the module's settings synchronously, so a view can compute it once and
 * hand the result to `loadVersions`.
 */
import { DOCTYPE_MODEL, type DocType, docTypeToBaseUrl, toDocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getMenuInfoById, getModuleAuthTargets, getModuleInfoByCode } from '#/rights/modules';
import { type DocVersion, getDocsVersions } from '#/services/documents';
import { filterArrayByConfig, type VersionRule } from './filterVersions';

interface Settings {
  baseUrl?: string;
  type?: string;
  filters?: { docVersion?: VersionRule[] };
}

/** Where a list gets its versions from. */
export interface VersionSource {
  moduleCode?: string;
  baseUrl: string;
  docType: DocType;
  rules?: VersionRule[];
}

export const versionSource = (menuId?: Id): VersionSource => {
  const moduleCode = (menuId ? getMenuInfoById(menuId).moduleCode : undefined) ?? undefined;
  const { baseUrl, type, filters } = (getModuleInfoByCode(moduleCode)?.extData ?? {}) as Settings;
  // `||` also replaces an empty `baseUrl` by the one for models.
  return {
    moduleCode,
    baseUrl: baseUrl || docTypeToBaseUrl(DOCTYPE_MODEL),
    docType: toDocType(type),
    rules: filters?.docVersion,
  };
};

/** Loads the versions, newest first. The module's rights come first, since the actions for the files depend on them. */
export const loadVersions = async ({ moduleCode, baseUrl, rules }: VersionSource): Promise<DocVersion[]> => {
  const projectId = storage.loadProject();
  await getModuleAuthTargets(projectId, moduleCode);
  // Without rules the filter returns the very array it was given, and `reverse` works in place, so
  // a copy is reversed. Filtering comes first and therefore sees the server's order.
  return [...filterArrayByConfig(await getDocsVersions(projectId, baseUrl), rules)].reverse();
};

export const versionKey = ({ versionId }: DocVersion): string => String(versionId);
