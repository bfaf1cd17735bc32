import { logError } from '#/core/log';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { findModule, getModuleAuthTargets, getModuleInfoByCode, homeMenus, loadHomeEntries } from './modules';

/** Splits the page name of a menu entry. The part after "#" is a parameter for the page. */
export const pageOf = ({ path, type }: Pick<MenuItem, 'path' | 'type'>) => (path || type || '').split('#');

const ownMenus = (): Record<string, MenuItem> => storage.loadAuthority('availableMenus')?.items[0] ?? {};

/**
 * The newer home page loads an organisation's menu when the user opens its apps, and never for a project that he only
 * visits. Without it, the menu and the modules of the whole tenant are used.
 */
const hasOwnMenus = () => Object.keys(ownMenus()).length > 0;

/** Loads the rights of a module, which its buttons and records check. */
export const loadModuleRights = async (moduleCode?: string): Promise<void> => {
  const projectId = storage.loadProject();
  const module = getModuleInfoByCode(moduleCode, projectId) ?? (hasOwnMenus() ? undefined : findModule(moduleCode));
  if (module?.code && !module.loaded) await getModuleAuthTargets(projectId, moduleCode);
};

/** The modules whose menu entries open these pages. `ThirdPage` shows web modules, which need no rights here. */
const modulesOf = (pages: readonly string[]): (string | undefined)[] =>
  Object.values(hasOwnMenus() ? ownMenus() : homeMenus())
    .filter((entry) => pages.includes(pageOf(entry)[0] ?? '') && entry.type !== 'ThirdPage')
    .map(({ moduleCode }) => moduleCode);

const modulesFor = (page: string): (string | undefined)[] => {
  const own = modulesOf([page]);
  return [...new Set(own.length ? own : modulesOf(storage.pagesBeside(page)))];
};

/**
 * Loads the rights for a page that opens without its menu entry, by a link or to restore a form. Without them,
 * everything would seem forbidden. A page without a menu entry needs the rights of its whole feature.
 */
export const loadPageRights = async (page: string): Promise<void> => {
  if (!hasOwnMenus()) await loadHomeEntries().catch((error) => logError('menu of the newer home', error));
  const answers = await Promise.allSettled(modulesFor(page).map(loadModuleRights));
  // The page may show as soon as this ends, so one failure must not end it before the other answers.
  for (const answer of answers) if (answer.status === 'rejected') throw answer.reason;
};

/** How long records wait for their rights, in milliseconds. */
const PATIENCE = 5000;

/**
 * Loads the rights for a page together with its records, unless they are known already, as after opening it from the
 * menu. Returns undefined when there is nothing to wait for.
 */
export const rightsWithRecords = (page: string) => {
  let loading: Promise<void> | undefined;
  return (): Promise<void> | undefined => {
    const modules = modulesFor(page).flatMap((code) => getModuleInfoByCode(code) ?? []);
    if (!modules.length || modules.some(({ loaded, wasLoaded }) => loaded || wasLoaded)) return undefined;
    loading ??= Promise.race([loadPageRights(page), new Promise<void>((over) => setTimeout(over, PATIENCE))])
      .catch((error) => logError('rights on a page', error))
      .finally(() => {
        loading = undefined;
      });
    return loading;
  };
};
