import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { notificationsDevices } from '../push';
import { reloadAuthorities } from './rights';

export { getMenuInfoById, hasMenus } from './menus';
export { isValidMenuItem } from './menuTree';
export { sortOrgData, storeOrganisations } from './organisations';
export {
  getModuleAuthTargets,
  loadAuthorities,
  loadCustomConfig,
  loadModuleAvailableModules,
  loadTenantSettings,
  reloadAuthorities,
} from './rights';
export {
  cancelChoice,
  changeTenantAndProject,
  enterProject,
  enterTenant,
  findUserTenant,
  makeOrganisationCurrent,
  menuBranch,
  type PortalTarget,
  switchPortal,
  updateOrganisation,
} from './switch';

/**
 * Registers the device and loads the rights again. Always returns an empty record, because the new rights appear in the
 * menus.
 */
export const synchronizeUserInfo = async (projectId: Id, onlyIfChanged?: boolean): Promise<Record<string, never>> => {
  if (!reachesServer()) return {};
  await notificationsDevices(onlyIfChanged);
  await reloadAuthorities(projectId).catch((error: unknown) => logError('synchronizeUserInfo', error));
  return {};
};
