import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { checkPermissionMD5 } from '#/services/tenantConfigs';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Builds without an access password cannot change configurations. */
export const canAskForAccess = (): boolean => Boolean(BASE_CONFIG.CONFIG_ACCESS_MD5);

/** Calls `run` after the user has entered the password that protects the configurations of all users. */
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
