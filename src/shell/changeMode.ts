import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { Toast } from '#/widgets/overlay/Toast';

type Change = 'changeOfflineModal' | 'changeOfflineModalInner' | 'leaveNetwork';

const change = async (how: Change): Promise<void> => {
  if (isWebClient()) {
    // Forms written there would never be sent.
    Toast.info(t('web 版本不支持离线功能'));
    return;
  }
  try {
    await (await import('#/offline/modeSwitch')).OfflineModeSwitch[how](AuthorityUtil);
  } catch (error) {
    logError('offline mode', error);
    Toast.fail(t('切换失败'));
  }
};

/** Asks, then takes the project offline or back. Who stays where he is has read why. */
export const changeMode = (): void => void change('changeOfflineModal');

/** Takes the whole client offline, for a day on which its user goes from project to project. */
export const leaveNetwork = (): void => void change('leaveNetwork');

/** The same for a user who has just said that he wants it. */
export const changeModeAtOnce = (): void => void change('changeOfflineModalInner');
