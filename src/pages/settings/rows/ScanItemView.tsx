/*
 * Opens the scan page and acts on the text that comes back through a callback in the page
 * parameters. The text is announced as an event and then opened as a page, handed to openUrl, or
 * left alone.
 */
import { hasBridge } from '#/core/hosts';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { openUrl } from '#/platform/shell';
import { SettingRow, type SettingViewProps } from '#/shell/settingRows';
import { Toast } from '#/widgets/overlay/Toast';

/** Anybody can create a code, so only the client's own pages open inside the client. */
const follow = async (text: string, navigation: SettingViewProps['navigation']): Promise<void> => {
  emit('AppEventUpdate', `${t('扫描结果')} ${text}`);
  // This test comes first because an address of the client's own may also start with "http" and
  // would otherwise leave through openUrl.
  if (hasBridge(text)) storage.pushNext(navigation, 'ThirdPage', { title: t('扫描结果页面'), url: text });
  else if (/^https?:/i.test(text)) await openUrl(text);
};

export const ScanItemView = (props: SettingViewProps) => {
  const scanCallback = ({ data }: { data: unknown }) => {
    // As follow is async, errors thrown by the event or the navigation end up in this catch too.
    follow(String(data), props.navigation).catch((error: unknown) => {
      logError('scan', error);
      Toast.info(t('打开失败'), 2);
    });
  };
  return (
    <SettingRow
      {...props}
      title={props.menuItem?.name || t('扫一扫')}
      onPress={() => storage.pushNext(props.navigation, 'ScanPage', { scanCallback })}
    />
  );
};
