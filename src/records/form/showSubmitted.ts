import { t } from '#/core/i18n';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** Says that a change is stored on the device and when it will be sent. */
export const waitingText = (): string =>
  worksOffline() ? t('已存入待同步单据，恢复在线模式后同步') : t('已存入待同步单据，有网络后自动提交');

/** Tells the user whether the server has the change or it is still waiting on the device. */
export const showSubmitted = ({ isQueued }: { isQueued?: boolean }, done = t('提交成功')): void => {
  if (isQueued) Toast.success(waitingText(), 2);
  else Toast.success(done, 1);
};
