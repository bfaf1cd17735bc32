import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { getModuleAuthTargets, getModuleInfoByCode } from './modules';

/** The page that a menu entry names. What stands behind a "#" in the name is for the page. */
export const pageOf = ({ path, type }: Pick<MenuItem, 'path' | 'type'>) => (path || type || '').split('#');

/** Waits for the rights on a module, which its buttons and records ask for. */
export const loadModuleRights = async (moduleCode?: string): Promise<void> => {
  const projectId = storage.loadProject();
  const module = getModuleInfoByCode(moduleCode, projectId);
  if (module?.code && !module.loaded) await getModuleAuthTargets(projectId, moduleCode);
};

/** The modules to which the menu leads by these pages. The one around web modules asks nobody what its user may do. */
const modulesOf = (pages: readonly string[]): (string | undefined)[] =>
  Object.values(storage.loadAuthority('availableMenus')?.items[0] ?? {})
    .filter((entry) => pages.includes(pageOf(entry)[0] ?? '') && entry.type !== 'ThirdPage')
    .map(({ moduleCode }) => moduleCode);

/**
 * The same for a page that opens without its menu: by a link, or with a form that was interrupted. Rights that are not
 * loaded would pass for rights that the user does not hold. What no menu names goes by the rights of its whole feature.
 */
export const loadPageRights = async (page: string): Promise<void> => {
  const own = modulesOf([page]);
  const codes = new Set(own.length ? own : modulesOf(storage.pagesBeside(page)));
  await Promise.all([...codes].map(loadModuleRights));
};
