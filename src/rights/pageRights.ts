import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { getModuleAuthTargets, getModuleInfoByCode } from './modules';

/** Splits the page name of a menu entry. The part after "#" is a parameter for the page. */
export const pageOf = ({ path, type }: Pick<MenuItem, 'path' | 'type'>) => (path || type || '').split('#');

/** Loads the rights of a module, which its buttons and records check. */
export const loadModuleRights = async (moduleCode?: string): Promise<void> => {
  const projectId = storage.loadProject();
  const module = getModuleInfoByCode(moduleCode, projectId);
  if (module?.code && !module.loaded) await getModuleAuthTargets(projectId, moduleCode);
};

/** The modules whose menu entries open these pages. `ThirdPage` shows web modules, which need no rights here. */
const modulesOf = (pages: readonly string[]): (string | undefined)[] =>
  Object.values(storage.loadAuthority('availableMenus')?.items[0] ?? {})
    .filter((entry) => pages.includes(pageOf(entry)[0] ?? '') && entry.type !== 'ThirdPage')
    .map(({ moduleCode }) => moduleCode);

/**
 * Loads the rights for a page that opens without its menu entry, by a link or to restore a form. Without them,
 * everything would seem forbidden. A page without a menu entry needs the rights of its whole feature.
 */
export const loadPageRights = async (page: string): Promise<void> => {
  const own = modulesOf([page]);
  const codes = new Set(own.length ? own : modulesOf(storage.pagesBeside(page)));
  await Promise.all([...codes].map(loadModuleRights));
};
