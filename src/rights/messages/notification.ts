import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { checkClient } from '#/offline/checkClient';
import { messageRead } from '#/services/messages';
import { Toast } from '#/widgets/overlay/Toast';
import { getAppModulesInfo, getModuleInfoByCode, updateModuleInfoByCode } from '../modules';
import { openLink } from './linkOpeners';
import type { LinkRecord, OpenableMessage, Target } from './message';
import { withLoadingToast } from './openPage';
import { openersByKind, openersWithoutLink } from './targetKinds';
import { visitProject } from './visitProject';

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
  given: MaybeNavigator,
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
  return visitProject(given, projectId, async (navigation) => {
    const openKind = (mobile ? openersByKind : openersWithoutLink)[targetType];
    if (openKind) return openKind(navigation, { linkJson, targetId });
    if (!mobile) return false;
    if (!checkClient(mobile, true)) return true;
    const target = { targetId, targetType, mobile, paramsFor };
    return mobile.moduleCode ? openOfModule(navigation, target, mobile.moduleCode) : openLink(navigation, target);
  });
};
