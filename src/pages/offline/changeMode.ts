import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import { isWebClient } from '#/platform/client';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { Toast } from '#/widgets/Toast';

/** Asks, then takes the project offline or back. Who stays where he is has read why. */
export const changeMode = (): void => {
  // Forms written there would never be sent.
  if (isWebClient()) Toast.info(t('web 版本不支持离线功能'));
  else
    OfflineModeSwitch.changeOfflineModal(AuthorityUtil).catch((error) => {
      logError('offline mode', error);
      Toast.fail(t('切换失败'));
    });
};
