import { t } from '#/core/i18n';
import { isOfflineModal } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/**
 * True, and the user is told so, while he has taken the project offline, which he can only leave with the server's help.
 * Where the whole client is offline, he goes from project to project.
 */
export const refuseOffline = (): boolean => {
  const refused = isOfflineModal();
  if (refused) Toast.info(t('当前处于离线模式，功能暂时无法使用'), 3);
  return refused;
};
