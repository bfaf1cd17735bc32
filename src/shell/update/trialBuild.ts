/*
 * Asks the distribution service for a newer test build and lets the user open its download address
 * from a dialog.
 */
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { openUrl } from '#/platform/shell';
import { autoCheckVersion } from '#/services/organisation';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Offers a newer test build, if the service that distributes them has one. Otherwise resolves to the reason. */
export const offerTrialBuild = async (): Promise<string | undefined> => {
  const { PGY_APIKEY, PGY_APPKEY_ANDROID, GIT_COUNT } = BASE_CONFIG;
  const offer = await autoCheckVersion(PGY_APIKEY, PGY_APPKEY_ANDROID, GIT_COUNT);
  if (!offer) return t('未检测到更新');
  const { downloadURL, buildVersion, buildVersionNo, updateDescription } = offer;
  if (!downloadURL) return t('未检测到有效的更新地址');
  const news = updateDescription || t('这家伙什么都没留下');
  // Runs after the function has resolved, so the caller cannot learn of a failure and the toast
  // has to report it here.
  const open = () =>
    openUrl(downloadURL).catch((error: unknown) => {
      logError('openUrl', error);
      Toast.fail(t('打开失败'));
    });
  // Not awaited: undefined means that the dialog was requested, not that the user has agreed.
  ActionModal.alertConfirm(
    t('更新提示'),
    `${t('新版本：')}${buildVersion}(${buildVersionNo})  ${t('更新内容：')}  ${news}`,
    undefined,
    { text: t('更新'), onPress: open },
  );
};
