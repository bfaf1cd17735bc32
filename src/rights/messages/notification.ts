import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { checkClient } from '#/offline/checkClient';
import { messageRead } from '#/services/messages';
import { Toast } from '#/widgets/overlay/Toast';
import { getAppModulesInfo, getModuleInfoByCode, loadVisitedModules, updateModuleInfoByCode } from '../modules';
import { prepareProject } from '../prepareProject';
import { openLink } from './linkOpeners';
import type { LinkRecord, OpenableMessage, Target } from './message';
import { withLoadingToast } from './openPage';
import { openersByKind, openersWithoutLink } from './targetKinds';

/**
 * Opens something with another project as the current one, until the user returns to a page of his own project. If no
 * page opens, the project does not change.
 */
export const visitProject = async <T>(projectId: Id | null | undefined, open: () => Promise<T>): Promise<T> => {
  if (!projectId || String(projectId) === '0') return open();
  const before = storage.loadProject();
  const goBack = storage.rememberVisit();
  const { openedPages } = storage;
  const tenantId = storage.getTenantId();
  const name = storage.orgData?.[tenantId]?.find(({ id }) => sameId(id, projectId))?.name ?? ' ';
  storage.setTempProjectInfo(tenantId, { orgId: projectId, orgType: storage.project, name });
  if (storage.loadProject() === before) return open();
  const modules = loadVisitedModules(projectId).catch((error) => logError('modules of another project', error));
  await withLoadingToast(() => Promise.all([prepareProject(), modules]));
  try {
    return await open();
  } finally {
    // A user who has gone back or logged out meanwhile is no longer there.
    const isThere = storage.tempConfig && storage.isCurrentProject(projectId);
    if (isThere && storage.openedPages === openedPages) {
      goBack();
      void prepareProject();
    }
  }
};

/** Opens a page of a module that may be missing in the user's module list. */
const openOfModule = async (navigation: MaybeNavigator, target: Target, moduleCode: string): Promise<boolean> => {
  const known = getModuleInfoByCode(moduleCode);
  if (known?.code) return openLink(navigation, target, known);
  try {
    const module = await withLoadingToast(() => getAppModulesInfo(moduleCode));
    updateModuleInfoByCode(moduleCode, false, null, module);
    return await openLink(navigation, target, module);
  } catch (error) {
    logError('getAppModulesInfo', error);
    return false;
  }
};

/** Opens the target of a notification. Returns false if there is none, so that the caller shows its text. */
export const openNotificationDetail = async (
  navigation: MaybeNavigator,
  { deptId, link, linkObject, targetId = 0, targetType = '', messageId, paramsFor }: OpenableMessage,
): Promise<boolean> => {
  let linkJson: LinkRecord;
  try {
    linkJson = linkObject ?? JSON.parse(link || '{}') ?? {};
  } catch (error) {
    logError('openNotificationDetail', error);
    Toast.info(t('打开失败'), 2);
    return false;
  }
  if (messageId) messageRead(messageId).catch((error: unknown) => logError('messageRead', error));
  const { mobile } = linkJson;
  const projectId = mobile && 'projectId' in mobile ? mobile.projectId : deptId;
  return visitProject(projectId, async () => {
    const openKind = (mobile ? openersByKind : openersWithoutLink)[targetType];
    if (openKind) return openKind(navigation, { linkJson, targetId });
    if (!mobile) return false;
    if (!checkClient(mobile, true)) return true;
    const target = { targetId, targetType, mobile, paramsFor };
    return mobile.moduleCode ? openOfModule(navigation, target, mobile.moduleCode) : openLink(navigation, target);
  });
};
