import { t } from '#/core/i18n';
import { isOfflineModal } from '#/offline/mode';
import { Toast } from '#/widgets/overlay/Toast';

/** Says what has become of a change: the server has it, or it waits on the device and where it is found there. */
export const tellSubmitted = ({ isQueued }: { isQueued?: boolean }, done = t('提交成功')): void => {
  if (isQueued && isOfflineModal()) Toast.success(t('已存入待同步单据，恢复在线模式后同步'), 2);
  else if (isQueued) Toast.success(t('已存入待同步单据，有网络后自动提交'), 2);
  else Toast.success(done, 1);
};
