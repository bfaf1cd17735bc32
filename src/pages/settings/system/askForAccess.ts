import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { checkPermissionMD5 } from '#/services/tenantConfigs';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Builds without an access password change no configuration. */
export const canAskForAccess = (): boolean => Boolean(BASE_CONFIG.CONFIG_ACCESS_MD5);

/** Asks for the password that guards the configurations of all users, then runs what it guards. */
export const askForAccess = (run: () => void): void => {
  if (!canAskForAccess()) {
    Toast.info(t('非法操作！'));
    return;
  }
  const check = (password: string) => {
    if (checkPermissionMD5(BASE_CONFIG.CONFIG_ACCESS_MD5, password)) run();
    else Toast.info(t('操作失败！！！'));
  };
  ActionInputModal.showConfirm(t('授权密码'), null, {}, { onPress: (_event, password) => check(password) });
};
