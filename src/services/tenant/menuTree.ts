import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { isOfflineModal } from '#/transport/network/connection';
import { ONLINE_ONLY_MENU_NAMES } from './onlineOnlyMenus';

/** Menu entries by id. The entry without a parent is also stored under "root". */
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

/** A code can require a menu version, as in "site.v2.home". */
export const isValidMenuItem = (code = ''): boolean => {
  const version = /\.v(\d)\./.exec(code)?.[1];
  return !version || Number(version) <= storage.menuVersion;
};

/** The code of an entry that works offline ends with a mark, as in "quality.offline1". */
export const isOfflineMenuItem = (code = ''): boolean => {
  const mark = /\.offline(\d?)$/.exec(code);
  return mark !== null && Number(mark[1] || 0) <= storage.offlineVersion;
};

/** A folder is shown if one of its entries is. An entry without a list of children is never shown. */
const resolveShowType = (menus: MenuMap, item: MenuItem | undefined): boolean => {
  if (!item || item.showType === HIDDEN) return false;
  if (item.showType === SHOWN) return true;
  const isLeaf = item.children?.length === 0;
  // Prevents endless recursion if an entry contains itself.
  item.showType = HIDDEN;
  item.children = item.children?.filter((id) => resolveShowType(menus, menus[id]));
  const isShown = !item.unavailable && (isLeaf || Boolean(item.children?.length));
  item.showType = isShown ? SHOWN : HIDDEN;
  return isShown;
};

/** Pages for offline work, which the web edition does not offer. */
const phonePages = ['OffineDataManagerPage', 'OfflineFormDataTaskPage'];

const isForPhones = ({ type = '' }: MenuItem): boolean => isWebClient() && phonePages.includes(type);

/** Whether this client can open the entry. In the project's offline mode, a module must also work offline. */
export const fitsClient = (item: MenuItem, isOffline = isOfflineModal()): boolean => {
  const { code, moduleCode } = item;
  if (isForPhones(item)) return false;
  return !moduleCode || (isValidMenuItem(code) && (!isOffline || isOfflineMenuItem(code)));
};

const onlineOnlyName = ({ code, extData, name }: MenuItem): string | undefined =>
  ONLINE_ONLY_MENU_NAMES[code ?? ''] ?? (extData?.onlineOnly === false ? undefined : name || 'online');

/** Reduces a portal's menu to the modules that the user has and to the versions that this client supports. */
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
