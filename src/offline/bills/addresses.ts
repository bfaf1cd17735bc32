import { storage } from '#/core/session';

/** The beginnings of the server's addresses for lists and records. The first group is the type of bill. */
export const inventory = String.raw`^/(quality|safety|measurement)/\d+/\1Inventory`;
export const practices = String.raw`^/(quality|safety)/\d+/\1Practice`;
export const patrols = String.raw`^/statistic/\d+/(projectInspection)s`;
/** The first group is the project. */
export const places = String.raw`^/statistic/(\d+)/inspectionForms`;

/** The pages of lists. The groups are the type of bill and the query. */
export const lists = [new RegExp(`${inventory}/(?:all|fuzzyMatchResults)\\?(.*)$`), new RegExp(`${patrols}\\?(.*)$`)];

/**
 * Whether a request is about a project that the user has left since, or for which a download continues. The records on
 * the device are those of the current project.
 */
export const isOfOtherProject = (path: string): boolean => {
  const [, projectId] = /^\/\w+\/(\d+)\//.exec(path) ?? [];
  return projectId !== undefined && !storage.isCurrentProject(projectId);
};
