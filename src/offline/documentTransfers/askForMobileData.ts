import { formatDataSize } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { ActionModal } from '#/widgets/ActionModal';
import type { FileTaskItem } from './FileTaskItem';

interface Answers {
  goOn: () => void;
  waitForWifi: () => void;
  cancel: () => void;
}

/** Nobody pays for a transfer that he did not want to pay for: who leaves without an answer waits for Wi-Fi. */
export function askForMobileData({ type, size }: FileTaskItem, answers: Answers): void {
  const verb = t(type === 'upload' ? '上传' : '下载');
  const { style_cancel } = ActionModal.buttonStyles();
  const using = t('当前为非Wi-Fi环境，正在使用流量{{verb}}', { verb });
  // Of packages the size is known only when they come.
  const message = size ? using + t('，大小约为{{size}}', { size: formatDataSize(size) }) : using;
  const goOn = {
    text: t('继续{{verb}}', { verb }),
    style: { ...style_cancel, color: AppTheme.labelTextActionColor },
    onPress: answers.goOn,
  };
  const wait = { text: t('暂停， wifi下自动{{verb}}', { verb }), style: style_cancel, onPress: answers.waitForWifi };
  const cancel = { text: t('取消{{verb}}', { verb }), style: style_cancel, onPress: answers.cancel };
  ActionModal.alert(t('流量提醒'), message, [goOn, wait, cancel], true, wait);
}
