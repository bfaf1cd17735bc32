/*
 * Collects the device token, the device details and two links in blocks that can be copied. The
 * values are gathered while rendering, and one list describes the blocks, including the gesture
 * that copies each of them. Success and failure of a copy both end in a toast.
 */
import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, font, inColumn, radius, space } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { copyText } from '#/platform/device/clipboard';
import { appInfo, brand, model } from '#/platform/device/device';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';

/**
 * Handles both outcomes itself, so callers can drop the promise. The toast repeats the copied text
 * after the translated message.
 */
const copy = (text: string, message: string) =>
  copyText(text).then(
    () => Toast.info(`${t(message)}${text}`, 3),
    (error: unknown) => {
      logError('copyText', error);
      Toast.info(t('复制失败'), 3);
    },
  );

const deviceInfo = () => {
  const { APP_VERSION, APP_BUILD_INFO, BUILD_DATE, APP_TYPE } = BASE_CONFIG;
  // Picks four fields by name, which keeps the rest of BASE_CONFIG out of the text that users copy
  // and pass on.
  const client = { APP_VERSION, APP_BUILD_INFO, BUILD_DATE, APP_TYPE };
  // Later spreads win: if appInfo() has a field of the same name, the value from BASE_CONFIG
  // replaces it.
  return JSON.stringify({ ...appInfo(), brand, model, ...client }, null, 2);
};

/**
 * Links to the current project. Testers add a login token themselves: with a token in the link, anybody who reads it
 * could log in.
 */
const loginLinks = () => ({
  sso: `${BASE_URL}/app-m/index.html?sso=token&c=&p=${storage.loadProject('', true)}&t=${storage.getTenantId().replace(/^0$/, '')}`,
  app: `${BASE_CONFIG.APP_SCHEME}://wakeApp?code=&platform=${platformName}`,
});

/** The information that support asks for. */
export default function DeviceInfoPage({ navigation }: { navigation: MaybeNavigator }) {
  // Built anew on each render from the current project and tenant. A tenant id of exactly "0"
  // leaves "t=" empty, while "101" or "10" stays whole.
  const { sso, app } = loginLinks();
  // Captions and messages are source texts that are translated on use. The caption is also the
  // React key, so two blocks must not share one.
  const blocks = [
    {
      caption: '设备token：(长按复制到剪贴板)',
      value: storage.getDeviceToken() || t('未获取到token'),
      message: 'token复制成功：',
    },
    { caption: '设备信息：(长按复制到剪贴板)', value: deviceInfo(), message: '设备信息复制成功：' },
    { caption: '单点登录：(复制到剪贴板)', value: sso, message: '复制成功：', isPressed: true },
    { caption: '唤醒app：(复制到剪贴板)', value: app, message: '复制成功：', isPressed: true },
  ];
  return (
    <Page navigation={navigation} title={t('设备信息')}>
      <ScrollView contentContainerStyle={styles.content}>
        {blocks.map(({ caption, value, message, isPressed }) => {
          // A block reacts to one gesture: the links to a tap, the token and the device details to
          // a long press.
          const take = () => void copy(value, message);
          return (
            <Pressable
              key={caption}
              role="button"
              aria-label={t(caption)}
              style={styles.block}
              onPress={isPressed ? take : undefined}
              onLongPress={isPressed ? undefined : take}
            >
              <AppText style={styles.caption}>{t(caption)}</AppText>
              <AppText style={styles.value}>{value}</AppText>
            </Pressable>
          );
        })}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, padding: space.card, gap: space.card },
  block: { gap: 8, padding: space.row, borderRadius: radius.card, backgroundColor: color.row },
  caption: { color: color.textSecond, fontSize: font.body },
  value: { fontSize: font.body },
});
