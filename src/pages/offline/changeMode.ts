import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { Toast } from '#/widgets/Toast';

/** Asks, then takes the project offline or back. Who stays where he is has read why. */
export const changeMode = (): void => {
  OfflineModeSwitch.changeOfflineModal(AuthorityUtil).catch((error) => {
    logError('offline mode', error);
    Toast.fail(t('切换失败'));
  });
};
