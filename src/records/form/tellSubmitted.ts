import { t } from '#/core/i18n';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** Where a change waits, and until when. */
export const waitingText = (): string =>
  worksOffline() ? t('已存入待同步单据，恢复在线模式后同步') : t('已存入待同步单据，有网络后自动提交');

/** Says what has become of a change: the server has it, or it waits on the device and where it is found there. */
export const tellSubmitted = ({ isQueued }: { isQueued?: boolean }, done = t('提交成功')): void => {
  if (isQueued) Toast.success(waitingText(), 2);
  else Toast.success(done, 1);
};
