import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { platformName } from '#/platform/client';
import { openUrl } from '#/platform/shell';
import { autoCheckVersion } from '#/services/organisation';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Looks for a newer trial build at the service that distributes them. */
export const checkVersion = async (): Promise<void> => {
  if (platformName !== 'android') {
    Toast.info(t('该平台暂不支持此功能'));
    return;
  }
  const { PGY_APIKEY, PGY_APPKEY_ANDROID, GIT_COUNT } = BASE_CONFIG;
  const offer = await autoCheckVersion(PGY_APIKEY, PGY_APPKEY_ANDROID, GIT_COUNT);
  const address = offer?.downloadURL;
  if (!address) {
    Toast.info(t(offer ? '未检测到有效的更新地址' : '未检测到更新'));
    return;
  }
  const news = offer.updateDescription || t('这家伙什么都没留下');
  const open = () => openUrl(address).catch((error: unknown) => logError('openUrl', error));
  ActionModal.alertConfirm(
    t('更新提示'),
    `${t('新版本：')}${offer.buildVersion}(${offer.buildVersionNo})    ${t('更新内容：')}    ${news}`,
    undefined,
    { text: t('更新'), onPress: open },
  );
};
