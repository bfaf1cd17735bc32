/*
 * Collects the code and the new password twice, checks the passwords locally and sends the reset.
 * Local problems appear below the field concerned, while a refusal by the server goes back through
 * run and returns as problem. Success is reported by onDone alone.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { color, font, lineHeight } from '#/core/tokens';
import { withLoadingToast } from '#/rights/messages/openPage';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { TextInputNormal, TextInputPassword } from '#/widgets/inputs/TextInputs';
import { isStrong } from './passwordRule';
import { ResetField } from './ResetField';
import { masked, resetPassword } from './resetSteps';
import { StatusLine } from './StatusLine';

/**
 * userName is the account verified in the first step. It is shown masked here but sent in full.
 */
interface Props {
  userName: string;
  problem: string;
  run: (task: () => Promise<string | undefined>) => Promise<void>;
  onDone: () => void;
}

/**
 * Kept as the untranslated key, since t is called when the note is rendered. passwordRuleTip
 * receives the translation and supplies the final text.
 */
const rule = '请将新密码设置为8-16位，数字/字母/符号至少包含两种，不能与旧密码相同';

/** Asks for the code and the new password. */
export function PasswordStep({ userName, problem, run, onDone }: Props) {
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  // Set by a failed local check and cleared by the next typing in either password field. It stays
  // separate from isSame, so no error shows while the user is still typing the second password.
  const [isRefused, setRefused] = useState(false);
  // Computed on each render, and it also decides which field shows the error. With "abc+123" and
  // "abc" it is the lower one. With two equal but weak passwords it is the upper one.
  const isSame = password === repeated;

  // Returns the server's refusal as a message for run, or undefined if there is none.
  const submit = async (): Promise<string | undefined> => {
    if (!isSame || !isStrong(password, 6, 20)) {
      setRefused(true);
      // The message is already below a field, so undefined keeps the status line empty.
      return undefined;
    }
    const refusal = await withLoadingToast(() => resetPassword(userName, code, password));
    // A refusal leaves the step open with all its input, so the user can correct it and try again.
    if (!refusal) onDone();
    return refusal;
  };

  // Used for both password fields, where the submit key sends the form. The code field ignores
  // that key instead, as the passwords come after it.
  const typed = (set: (text: string) => void) => (text: string) => {
    if (text === '\n') void run(submit);
    else {
      // An error from the last attempt no longer fits once the text changes.
      setRefused(false);
      set(text);
    }
  };

  return (
    <>
      <AppText style={styles.title}>{`${t('发送验证码到')}${masked(userName)}`}</AppText>
      <StatusLine text={problem} />
      <ResetField label={t('手机验证码')} filled={!!code}>
        {(input) => (
          <TextInputNormal
            {...input}
            keyboardType="number-pad"
            onChangeText={(text) => text !== '\n' && setCode(text)}
          />
        )}
      </ResetField>
      <ResetField
        label={t('密码')}
        placeholder={t('新密码')}
        filled={!!password}
        error={isRefused && isSame ? t('密码不符合规则！') : undefined}
      >
        {(input) => <TextInputPassword {...input} onChangeText={typed(setPassword)} />}
      </ResetField>
      <ResetField
        label={t('确认')}
        placeholder={t('确认密码')}
        filled={!!repeated}
        error={isRefused && !isSame ? t('前后两次密码不一致，请重新输入！') : undefined}
      >
        {(input) => <TextInputPassword {...input} onChangeText={typed(setRepeated)} />}
      </ResetField>
      <AppText style={styles.note}>{`${t('备注：')}${EditionConfig.passwordRuleTip(t(rule))}`}</AppText>
      <ActionButton text={t('完成')} isDisabled={() => !password && !repeated} onPress={() => void run(submit)} />
    </>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: font.title },
  note: { color: color.hint, fontSize: font.note, lineHeight: lineHeight(font.note) },
});
