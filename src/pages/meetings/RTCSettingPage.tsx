/*
 * Shows the version and the signed-in user, and offers the update check and logging out. It
 * borrows the frame of the meeting pages but has no meeting of its own; the orientation comes from
 * the parameters or else from the device model.
 */
import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { lockLandscape, lockPortrait } from '#/platform/window/orientation';
import { askToLogOut } from '#/shell/logout';
import { checkVersion } from '#/shell/update';
import { useTestPageTaps } from '#/shell/useTestPageTaps';
import { AppText } from '#/widgets/AppText';
import { MeetingFrame } from './MeetingFrame';
import { isHeadMounted } from './RTCModeChooserPage';

interface Props {
  navigation: Navigator;
  route: { key: string; params?: { title?: string; landscape?: boolean } };
}

/**
 * The phone number goes in the brackets, or the login name if the phone is empty: name 'A', no
 * phone and login 'a01' give 'A(a01)'. Without a stored account the text is a plain word for the
 * user.
 */
const userName = (): string => {
  const account = storage.loadUserInfo()?.accountInfo;
  return account ? `${account.name}(${account.phone || account.loginName})` : t('我');
};

/** The settings of devices that are worn on the head. */
export default function RTCSettingPage({ navigation, route }: Props) {
  const { title = t('设置'), landscape = isHeadMounted() } = route.params ?? {};
  // Locks portrait when landscape is not wanted, whereas the mode chooser sets no lock in that
  // case. The value returned by the lock function becomes the cleanup of the effect.
  useEffect(() => (landscape ? lockLandscape() : lockPortrait()), [landscape]);
  // The handler is attached to the version text, which looks like plain text and gives no hint
  // that it can be pressed.
  const openDoor = useTestPageTaps(6, 3000);
  // Both actions share this helper, so they keep the same size and color.
  const button = (text: string, onPress: () => void) => (
    <Pressable role="button" style={[styles.button, { backgroundColor: AppTheme.primaryColor }]} onPress={onPress}>
      <AppText style={styles.text}>{text}</AppText>
    </Pressable>
  );
  return (
    <MeetingFrame
      title={`${title} - ${userName()}`}
      onBack={() => storage.goBack(navigation, route.key)}
      text={
        <View style={styles.rows}>
          <AppText style={styles.text} onPress={openDoor}>
            {`${t('当前版本： v')}${BASE_CONFIG.APP_VERSION} ${BASE_CONFIG.APP_BUILD_INFO}`}
          </AppText>
          {button(t('检查更新'), () => void checkVersion('setting'))}
          {button(t('退出登录'), () => askToLogOut(navigation))}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  rows: { alignItems: 'center', gap: 16 },
  text: { fontSize: font.value, color: color.white, textAlign: 'center' },
  button: { minWidth: 240, minHeight: 52, alignItems: 'center', justifyContent: 'center', borderRadius: radius.card },
});
