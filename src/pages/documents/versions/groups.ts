/*
 * Sorts a module's versions into groups for display. The versions are loaded first and the group
 * names second, so a failure to load versions reaches the caller, while missing names can be
 * bridged offline.
 */
import { t } from '#/core/i18n';
import { type DocVersion, getVersionGroups } from '#/services/documents';
import { reachesServer } from '#/transport/network/connection';
import { loadVersions, type VersionSource } from './versionSource';

export interface VersionGroup {
  code: string;
  name: string;
  versions: DocVersion[];
}

/** Puts the versions into the groups that the server names. For an unknown group, a new one is added. */
function groupVersions(
  groups: readonly Pick<VersionGroup, 'code' | 'name'>[],
  versions: readonly DocVersion[],
): VersionGroup[] {
  if (!versions.length) return [];
  // A map keeps its insertion order: the server's groups come first, even those left empty, then
  // added ones as their first version turns up.
  const byCode = new Map(groups.map(({ code, name }) => [code, { code, name, versions: [] as DocVersion[] }]));
  for (const version of versions) {
    const code = version.extData?.docVersionGroup ?? 'other';
    const group = byCode.get(code) ?? { code, name: t('其它'), versions: [] };
    group.versions.push(version);
    byCode.set(code, group);
  }
  return [...byCode.values()];
}

export const loadGroups = async (source: VersionSource): Promise<VersionGroup[]> => {
  // The module's filter rules are left out, so the groups receive all loaded versions.
  const versions = await loadVersions({ ...source, rules: undefined });
  try {
    return groupVersions(await getVersionGroups(source.moduleCode), versions);
  } catch (error) {
    // Only offline do all versions fall into one group.
    if (reachesServer()) throw error;
    return [{ code: 'other', name: t('其它'), versions }];
  }
};
