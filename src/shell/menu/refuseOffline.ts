import { t } from '#/core/i18n';
import { isOfflineModal } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/**
 * Returns true, and tells the user, if the project is in offline mode, which can only be left with the server's help.
 * If the whole client is offline, the user can still change projects.
 */
export const refuseOffline = (): boolean => {
  const refused = isOfflineModal();
  if (refused) Toast.info(t('当前处于离线模式，功能暂时无法使用'), 3);
  return refused;
};
