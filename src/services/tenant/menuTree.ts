import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { isOfflineModal } from '#/transport/network/connection';
import { ONLINE_ONLY_MENU_NAMES } from './onlineOnlyMenus';

/** Menu entries by id; the entry without a parent also stands under "root". */
export type MenuMap = Record<string, MenuItem>;

interface AvailableMenus {
  menus: MenuMap;
  /** Names of the entries that need the network, by id. */
  onlineOnly: Record<string, string>;
  /** Codes of the modules behind the entries. */
  moduleCodes: string[];
}

const SHOWN = 1;
const HIDDEN = 2;

/** A code may ask for a menu version, as in "site.v2.home". */
export const isValidMenuItem = (code = ''): boolean => {
  const version = /\.v(\d)\./.exec(code)?.[1];
  return !version || Number(version) <= storage.menuVersion;
};

/** An entry that works offline says so at the end of its code, as in "quality.offline1". */
export const isOfflineMenuItem = (code = ''): boolean => {
  const mark = /\.offline(\d?)$/.exec(code);
  return mark !== null && Number(mark[1] || 0) <= storage.offlineVersion;
};

/** A folder is shown while one of its entries is; an entry without a list of children never is. */
const resolveShowType = (menus: MenuMap, item: MenuItem | undefined): boolean => {
  if (!item || item.showType === HIDDEN) return false;
  if (item.showType === SHOWN) return true;
  const isLeaf = item.children?.length === 0;
  // An entry that stands below itself would be followed for ever.
  item.showType = HIDDEN;
  item.children = item.children?.filter((id) => resolveShowType(menus, menus[id]));
  const isShown = !item.unavailable && (isLeaf || Boolean(item.children?.length));
  item.showType = isShown ? SHOWN : HIDDEN;
  return isShown;
};

/** Pages of work without a network, which browsers of the web edition do not offer. */
const phonePages = ['OffineDataManagerPage', 'OfflineFormDataTaskPage'];

const isForPhones = ({ type = '' }: MenuItem): boolean => isWebClient() && phonePages.includes(type);

/** Whether this client has what the entry opens; of modules, in the project's offline mode also the data. */
export const fitsClient = (item: MenuItem, isOffline = isOfflineModal()): boolean => {
  const { code, moduleCode } = item;
  if (isForPhones(item)) return false;
  return !moduleCode || (isValidMenuItem(code) && (!isOffline || isOfflineMenuItem(code)));
};

const onlineOnlyName = ({ code, extData, name }: MenuItem): string | undefined =>
  ONLINE_ONLY_MENU_NAMES[code ?? ''] ?? (extData?.onlineOnly === false ? undefined : name || 'online');

/** What remains of a portal's menu for the modules that the user holds and for this client's versions. */
export const buildAvailableMenus = (
  list: readonly MenuItem[],
  heldModules: readonly string[],
  isOffline = isOfflineModal(),
): AvailableMenus => {
  const items = list.map((item) => ({ ...item }));
  const held = new Set(heldModules);
  const menus: MenuMap = {};
  const moduleCodes: string[] = [];
  const removed = new Set<string>();
  const isUsable = (item: MenuItem, isHeld: boolean) =>
    isHeld ? fitsClient(item, isOffline) : item.ignoreAuth && item.isModule;

  for (const item of items) {
    menus[item.id] = item;
    if (!item.parentId) menus.root = item;
    const { moduleCode } = item;
    if (!isForPhones(item) && (!moduleCode || isUsable(item, held.has(moduleCode)))) {
      if (!moduleCode) continue;
      held.add(moduleCode);
      moduleCodes.push(moduleCode);
    } else {
      item.unavailable = true;
      for (const id of item.children ?? []) removed.add(String(id));
      item.children = [];
    }
  }
  for (const id of removed) delete menus[id];
  resolveShowType(menus, menus.root);

  const onlineOnly: Record<string, string> = {};
  for (const item of items) {
    item.children = item.children?.filter((id) => menus[id] && menus[id].showType !== HIDDEN);
    if (item.showType === HIDDEN) delete menus[item.id];
    const name = onlineOnlyName(item);
    if (name) onlineOnly[item.id] = name;
  }
  return { menus, onlineOnly, moduleCodes };
};
