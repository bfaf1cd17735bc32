import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { Toast } from '#/widgets/overlay/Toast';

type Change = 'changeOfflineModal' | 'changeOfflineModalInner' | 'goOffline';

const change = async (how: Change): Promise<void> => {
  if (isWebClient()) {
    // Forms that were written offline in the web edition would never be sent.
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

/** Switches the project to offline mode or back, after a question. If that is not possible, the user is told why. */
export const changeMode = (): void => void change('changeOfflineModal');

/** Takes the whole client offline, for a day on which the user works in several projects. */
export const goOffline = (): void => void change('goOffline');

/** The same as `changeMode`, for a user who has already agreed. */
export const changeModeAtOnce = (): void => void change('changeOfflineModalInner');
