import { logError } from '#/core/log';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { type PortalSettings, projectTest } from '#/shell/portals';

/** The maximum number of levels. It ends the search if records name each other as their parents. */
const DEEPEST = 31;

/** Returns the module's filter for projects. An invalid pattern must not keep the drawer from opening. */
const projectFilter = (settings: PortalSettings) => {
  try {
    return projectTest(settings);
  } catch (error) {
    logError('filterReg', error);
    return undefined;
  }
};

/** The projects that match the module's settings, together with the levels of the enterprise above them. */
export const organisationsFor = (list: Organisation[], settings: PortalSettings): Organisation[] => {
  const isWanted = projectFilter(settings);
  const isProject = ({ type }: Organisation) => type === storage.project;
  const byId = new Map(list.map((one) => [String(one.id), one]));
  const used = new Set<Organisation>();
  const markAbove = ({ parentId }: Organisation) => {
    let parent = byId.get(String(parentId));
    for (let level = 0; parent && level < DEEPEST; level += 1) {
      if (parent.hasSubData || used.has(parent)) return;
      used.add(parent);
      parent = byId.get(String(parent.parentId));
    }
  };
  const taken = list.filter((one) => {
    if (!isProject(one) || !one.extData || !isWanted) return true;
    const matches = isWanted(one);
    if (matches) markAbove(one);
    return matches;
  });
  return taken.filter((one) => isProject(one) || one.hasSubData || used.has(one));
};

/** The organisation's name: the first of the module's preferred properties that has a value, or else `name`. */
export const organisationName = ({ extData, name }: Pick<Organisation, 'extData' | 'name'>, keys: string[] = []) => {
  if (!extData || !keys.length) return name;
  try {
    const data: Record<string, unknown> | null = JSON.parse(extData);
    return String(keys.map((key) => data?.[key]).find(Boolean) ?? name);
  } catch {
    // If the data can't be parsed, use the plain name.
    return name;
  }
};
