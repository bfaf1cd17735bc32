import { t } from '#/core/i18n';
import { isWebClient } from '#/platform/client';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** Why nothing can be downloaded now. Empty if downloads are possible. */
const refusal = (): string => {
  if (isWebClient()) return t('web 版本不支持离线功能');
  return worksOffline() ? t('请在网络模式下缓存离线数据') : '';
};

/** Returns true and tells the user why, if nothing can be downloaded now. */
export const refuseToCache = (): boolean => {
  const text = refusal();
  if (text) Toast.info(text, 2);
  return text !== '';
};
