import { formatDataSize } from '#/core/constants/formats';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import type { FileTaskItem } from './FileTaskItem';

export type MobileDataAnswer = 'goOn' | 'waitForWifi' | 'cancel';

/** If the user closes the dialog without an answer, the transfers wait for Wi-Fi and cost nothing. */
export function askForMobileData(items: readonly FileTaskItem[], answer: (answer: MobileDataAnswer) => void): void {
  const verb = t(items[0]?.type === 'upload' ? '上传' : '下载');
  const { style_cancel } = ActionModal.buttonStyles();
  const using = t('当前为非Wi-Fi环境，正在使用流量{{verb}}', { verb });
  // The size of packages is not known before the download.
  const size = items.reduce((sum, item) => sum + item.size, 0);
  const message = size ? using + t('，大小约为{{size}}', { size: formatDataSize(size) }) : using;
  const button = (text: string, given: MobileDataAnswer) => ({
    text,
    style: style_cancel,
    onPress: () => answer(given),
  });
  const goOn = button(t('继续{{verb}}', { verb }), 'goOn');
  const wait = button(t('暂停， wifi下自动{{verb}}', { verb }), 'waitForWifi');
  const cancel = button(t('取消{{verb}}', { verb }), 'cancel');
  const first = { ...goOn, style: { ...style_cancel, color: AppTheme.labelTextActionColor } };
  ActionModal.alert(t('流量提醒'), message, [first, wait, cancel], true, wait);
}
