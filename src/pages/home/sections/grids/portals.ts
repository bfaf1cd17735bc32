import { t } from '#/core/i18n';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { endSession } from '#/services/session/endSession';
import type { MenuEntry } from '#/shell/menu';
import { type PortalSettings, portalSettings, projectTest, switchPortalTo } from '#/shell/portals';
import { reachesServer } from '#/transport/network/connection';

const findFirstProject = (list: Organisation[], settings: PortalSettings): Organisation | undefined => {
  const projects = list.filter(({ type, extData }) => type === storage.project && extData);
  return projects.find(projectTest(settings) ?? (() => true));
};

/**
 * Switches to another organisation. If there is none, the session ends, so that the user can log in again. That needs
 * the server.
 */
const enter = async (
  { moduleCode }: MenuEntry,
  choose: (list: Organisation[], settings: PortalSettings) => Organisation | undefined,
  missing: string,
): Promise<void> => {
  const settings = portalSettings(moduleCode);
  const found = await switchPortalTo((list) => choose(list, settings), settings.menuIndex, missing);
  if (!found && reachesServer()) await endSession({ reason: missing });
};

/** Switches to the first project that matches the module's settings. */
export const enterProject = (entry: MenuEntry): Promise<void> =>
  enter(entry, findFirstProject, t('未找到项目信息, 请稍后重试'));

/** Switches to the top level of the organisation. */
export const enterEnterprise = (entry: MenuEntry): Promise<void> =>
  enter(entry, ([first]) => first, t('未找到组织信息, 请稍后重试'));
