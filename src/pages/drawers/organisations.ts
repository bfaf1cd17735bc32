import { logError } from '#/core/log';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { type PortalSettings, projectTest } from '#/shell/portals';

/** Deeper than any company; it ends the search where records name each other as their parents. */
const DEEPEST = 31;

/** The drawer opens whatever a module is set up with. */
const wantedBy = (settings: PortalSettings) => {
  try {
    return projectTest(settings);
  } catch (error) {
    logError('filterReg', error);
    return undefined;
  }
};

/** The projects that a module takes, with the levels of the enterprise above them. */
export const organisationsFor = (list: Organisation[], settings: PortalSettings): Organisation[] => {
  const isWanted = wantedBy(settings);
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

/** What the organisation is called: a member of its data that the module prefers, else its name. */
export const organisationName = ({ extData, name }: Pick<Organisation, 'extData' | 'name'>, keys: string[] = []) => {
  if (!extData || !keys.length) return name;
  try {
    const data: Record<string, unknown> | null = JSON.parse(extData);
    return String(keys.map((key) => data?.[key]).find(Boolean) ?? name);
  } catch {
    // The name is there whatever became of the data.
    return name;
  }
};
