import { t } from '#/core/i18n';
import { platformName } from '#/platform/client';
import { offerTrialBuild } from '#/shell/update/trialBuild';
import { Toast } from '#/widgets/overlay/Toast';

/** Searches for a newer test build, and tells the user if there is none. */
export const checkVersion = async (): Promise<void> => {
  const nothing = platformName === 'android' ? await offerTrialBuild() : t('该平台暂不支持此功能');
  if (nothing) Toast.info(nothing);
};
