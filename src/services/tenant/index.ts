import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { Project } from '#/core/records';
import { AccountInfoCache } from '../accountCache';
import type { Page } from '../api/projects';
import * as projects from '../api/projects';
import { OfflineStateUtil } from '../network';
import type { JsonReply } from '../request';
import { notificationsDevices } from './device';
import { reloadAuthorities } from './rights';

export { changePwd, refreshToken } from '../api/account';
export { notificationsDevices, resetNotificationsDevices } from './device';
export { getMenuInfoById } from './menus';
export { isValidMenuItem } from './menuTree';
export { sortOrgData } from './organisations';
export { getModuleAuthTargets, loadAuthorities, loadModuleAvailableModules } from './rights';
export {
  changeTenantAndProject,
  enterProject,
  enterTenant,
  findUserTenant,
  forgetChoice,
  switchPortal,
} from './switch';

/** A page of the user's projects; offline as it was last downloaded, or null. */
export const getProjects = async (
  page: number,
  size: number,
  tenantId: Id = '0',
): Promise<JsonReply<Page<Project>> | null | undefined> =>
  OfflineStateUtil.isOnLine()
    ? projects.getProjects(page, size, tenantId)
    : new AccountInfoCache().getProjectList(tenantId, page);

/** Binds the device and reloads the rights; what the reload brings is seen in the menus. */
export const synchronizeUserInfo = async (projectId: Id, onlyIfChanged?: boolean): Promise<Record<string, never>> => {
  if (!OfflineStateUtil.isOnLine()) return {};
  await notificationsDevices(onlyIfChanged);
  await reloadAuthorities(projectId).catch((error: unknown) => logError('synchronizeUserInfo', error));
  return {};
};

/** The tenant travels with each request, so the server need not be told. */
export const setCurrentTenant = async (_tenantId?: Id): Promise<Record<string, never>> => ({});
