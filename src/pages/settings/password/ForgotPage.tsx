/*
 * Leads through a password reset in two steps. The page owns the account name, the step and the
 * error message, and each step passes its requests to the shared run. Only the current step is
 * mounted, so its own input is lost on a change of step, while the name is kept. After the second
 * step the caller is informed and the page closes.
 */
import { useState } from 'react';
import { Keyboard, KeyboardAvoidingView, ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { inBrackets } from '#/core/punctuation';
import { color, inColumn, space } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { PageHeader } from '#/widgets/header/PageHeader';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { Toast } from '#/widgets/overlay/Toast';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { AccountStep } from './AccountStep';
import { PasswordStep } from './PasswordStep';

interface Props {
  navigation: MenuNavigation & { isFocused(): boolean };
  route: {
    /**
     * userName fills in the account at the start, and readOnly keeps the user from changing it.
     * onReset is called after a successful reset, before the page closes.
     */
    params?: { title?: string; userName?: string; readOnly?: boolean; onReset?: (userName: string) => void };
  };
}

/** Resets a password without the old one. The user first verifies the account, then sets the new password. */
export default function ForgotPage({ navigation, route }: Props) {
  const { title = t('密码管理'), userName: given = '', readOnly, onReset } = route.params ?? {};
  // Held here because the second step needs the name after the first one is gone.
  const [userName, setUserName] = useState(given);
  const [step, setStep] = useState<1 | 2>(1);
  const [problem, setProblem] = useState('');

  // Clears the message too, as an error of one step would make no sense in the other.
  const goTo = (next: 1 | 2) => {
    setProblem('');
    setStep(next);
  };

  // A swipe would close the wizard, and the code would be lost.
  useNoSwipeBack();
  // On the second step the back key returns to the first, like the arrow in the header.
  useBackKey(navigation, () => {
    if (step === 2) goTo(1);
    // The constant step still has the value from this render, so the result is true even though
    // goTo(1) was just called. On the first step it is false, and the key is left to the
    // navigation.
    return step === 2;
  });

  /** Runs one request at a time. The task returns an error message if it fails. */
  const run = useOneAtATime(async (task: () => Promise<string | undefined>) => {
    Keyboard.dismiss();
    try {
      // An undefined result becomes an empty text, which removes the message of the previous
      // attempt.
      setProblem((await task()) ?? '');
    } catch (error) {
      // A thrown error is logged and shown only in general terms. Messages meant for the user are
      // returned by the task instead.
      logError('ForgotPage', error);
      setProblem('请求出错');
    }
  });

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <PageHeader title={title + inBrackets(`${step}/2`)} onBack={() => (step === 2 ? goTo(1) : navigation.goBack())} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {step === 1 ? (
          <AccountStep
            {...{ userName, setUserName, readOnly, problem, run }}
            onDone={() => {
              Toast.success(t('手机验证码已经发送'), 2);
              goTo(2);
            }}
          />
        ) : (
          <PasswordStep
            {...{ userName, problem, run }}
            onDone={() => {
              onReset?.(userName);
              navigation.goBack();
              Toast.success(t('修改成功'), 1.5);
            }}
          />
        )}
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { ...inColumn.form, gap: 16, padding: space.row },
});
