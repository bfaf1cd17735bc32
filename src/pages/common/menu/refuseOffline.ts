import { t } from '#/core/i18n';
import { isOfflineModal } from '#/offline/mode';
import { Toast } from '#/widgets/Toast';

/** True, and the user is told so, while the project works from downloaded data and the way on needs the server. */
export const refuseOffline = (): boolean => {
  const refused = isOfflineModal();
  if (refused) Toast.info(t('当前处于离线模式，功能暂时无法使用'), 3);
  return refused;
};
