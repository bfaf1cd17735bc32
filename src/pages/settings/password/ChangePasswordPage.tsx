/*
 * Makes the user replace the initial password and then continues to the home page. On mount a flag
 * is stored that a new password is needed, and only a successful change by the user who is still
 * present clears it. Unmounting without a change ends the session. As the reply may come after
 * that, everything that concerns the user is read before the request and checked again afterwards.
 */
import { useEffect, useRef, useState } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, lineHeight, size, space } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { changePwd } from '#/services/account';
import { endSession } from '#/services/session/endSession';
import { LoginDataCache } from '#/services/session/loginDataCache';
import { hasMenus } from '#/services/tenant';
import { presentUser } from '#/services/tenant/place';
import type { MenuNavigation } from '#/shell/menu';
import { isClientOffline, reachesServer } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { isUndecided } from '#/transport/RequestError';
import { reasonOf } from '#/transport/showFailure';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { PageHeader } from '#/widgets/header/PageHeader';
import { Toast } from '#/widgets/overlay/Toast';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { AnimatedPasswordInput } from './AnimatedPasswordInput';
import { newPasswordProblem } from './passwordRule';

interface Props {
  navigation: MenuNavigation;
  route: { params?: { oldPassword?: string } };
}

/**
 * Goes home after the change. With a chosen project and a reachable server, the rights for that
 * project are loaded first. Otherwise there is nothing to load, and home opens directly.
 */
const goOn = (): void => {
  if (!storage.hasChoose() || !reachesServer()) {
    storage.gotoHomeMain();
    return;
  }
  // Home opens in the callback whether or not the rights were loaded, so a failure does not keep
  // the user on this page. The project is left before that, so home already finds no project
  // chosen.
  AuthorityUtil.loadAuthorities(storage.loadProject(), (ok) => {
    // The project may be that of the last user of the device. The present one then chooses another.
    if (!ok && !hasMenus()) storage.leaveProject();
    storage.gotoHomeMain();
    if (!ok) Toast.info(t('获取权限失败'), 1);
  });
};

/** Requires a new user to replace the initial password. Leaving the page without doing so logs the user out. */
export default function ChangePasswordPage({ navigation, route }: Props) {
  const { oldPassword = '' } = route.params ?? {};
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  // A ref, because the cleanup below is created once on mount and would see only the first value
  // of a state.
  const isChanged = useRef(false);

  // The flag is stored at once, so it stays set if the user leaves before the change succeeds.
  useEffect(() => {
    storage.saveNeedsNewPassword(true);
    return () => {
      // Runs on unmount, whichever way the page is left. After a successful change the session
      // goes on.
      if (!isChanged.current) void endSession();
    };
  }, []);

  // useOneAtATime guards against a second request when the submit key and the button are used in
  // quick succession.
  const submit = useOneAtATime(async () => {
    // Compares the entries before anything is sent. Its message takes precedence over the one
    // about the network.
    const problem = newPasswordProblem(oldPassword, password, repeated);
    // The last project may be in offline mode, but the account belongs to no project.
    if (problem || !isConnected() || isClientOffline()) {
      Toast.info(t(problem ?? '暂无网络，请稍后重试'));
      return;
    }
    // Remembers who is logged in now. After the await, isPresent tells whether that is still the
    // same user.
    const user = presentUser();
    // Read before the request, because afterwards the names could be those of another user.
    const names = LoginDataCache.ownNames();
    try {
      await changePwd(oldPassword, password);
      // Must be set before the awaits that follow. If the page closed during them with the ref
      // still false, the session would end despite the new password.
      isChanged.current = true;
      // Whoever leaves the page is logged out, and another user may have logged in.
      if (user.isPresent()) storage.saveNeedsNewPassword(false);
      // Runs even if the user has left, since the server has accepted the password and the saved
      // logins of these names would otherwise keep the old one. It touches only the names read
      // above.
      for (const name of names) await LoginDataCache.renewPassword(name, password);
      // Without this check, a late reply would send the next user to the home page.
      if (user.isPresent()) goOn();
    } catch (error) {
      logError('changePwd', error);
      // Without a reply, the server may have changed the password.
      const failed = t('修改密码失败！');
      // If the outcome is open, the reason is shown instead of a claim that the change failed. A
      // definite refusal gets the fixed text.
      Toast.info(isUndecided(error) ? reasonOf(error, failed) : failed);
    }
  });

  // Makes a handler for one field. The submit key arrives as "\n" and starts the submit, and any
  // other text is stored.
  const typed = (set: (text: string) => void) => (text: string) => (text === '\n' ? void submit() : set(text));
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <PageHeader title={t('重置密码')} onBack={navigation.goBack} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <AppText style={styles.note}>{t('为了您的账户安全，首次登录建议重置密码')}</AppText>
        <AnimatedPasswordInput animateText={t('新密码')} onChangeText={typed(setPassword)} />
        <AnimatedPasswordInput animateText={t('确认密码')} onChangeText={typed(setRepeated)} />
        <AppText style={styles.rule}>
          {t('密码规则：请将新密码设置为8-16位，数字／字母／字符至少含两种组合，不能与旧密码相同')}
        </AppText>
        <View style={styles.foot}>
          <StatusActionButton
            text={t('提交')}
            color={color.white}
            style={{ height: size.target, backgroundColor: AppTheme.primaryColor }}
            onClick={() => void submit()}
          />
        </View>
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { ...inColumn.form, gap: 16, paddingVertical: 24 },
  note: { marginHorizontal: space.row, color: color.errorText, fontSize: font.body },
  rule: { marginHorizontal: space.row, color: color.hint, fontSize: font.note, lineHeight: lineHeight(font.note) },
  foot: { marginHorizontal: space.row, marginTop: 8 },
});
