import type { Id } from '#/core/ids';
import type { ModuleRecord, Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { getModuleCodes } from '#/services/tenant/newHome';
import { byCode } from '#/services/tenant/rights';
import { type MenuTree, menuFor } from './menuTree';

/** The stored data of a chosen organisation. */
export type ChosenOrg = Pick<Organisation, 'id' | 'type' | 'name'>;

/** The key under which the session stores the rights for an organisation. */
export const rightsKey = ({ id, type }: ChosenOrg): Id => (type === storage.project ? id : storage.enterprise);

const presentSession = () => `${storage.getUserId()} ${storage.getTenantId()}`;
let loads = 0;

/** Loads the apps of an organisation into the session, where all pages read them. Returns the number of the load. */
export const loadOrgMenu = async (
  menu: MenuTree,
  known: Record<string, ModuleRecord>,
  organisation: ChosenOrg,
): Promise<number> => {
  const session = presentSession();
  const held = await getModuleCodes(organisation.type === storage.project ? organisation.id : undefined);
  const menus = menuFor(menu, held);
  const codes = new Set(Object.values(menus).map(({ moduleCode }) => moduleCode));
  const key = rightsKey(organisation);
  const modules = Object.values(known).filter(({ code }) => codes.has(code));
  if (session === presentSession()) {
    storage.setActionRightsAll(key, {
      availableMenus: [menus],
      availableModules: [byCode(modules, storage.loadAuthority('availableModules', null, key)?.items[0])],
      onlineOnlyMenus: [{}],
    });
  }
  loads += 1;
  return loads;
};
