import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import type { LoginUser } from '#/services/session/loginDataCache';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import type { TextInputNormalHandle, TextInputPasswordHandle } from '#/widgets/inputs/TextInputs';
import { Toast } from '#/widgets/overlay/Toast';
import { SavedUserNameInput } from '../savedUsers/SavedUserNameInput';
import { useRememberedPassword } from '../savedUsers/useRememberedPassword';
import { ConsentRow } from './ConsentRow';
import { Field } from './Field';
import { LoginFrame } from './LoginFrame';
import { ModeChoice } from './ModeChoice';
import { SecretInput } from './SecretInput';
import { SupplierSwitch } from './SupplierSwitch';
import { TextLink } from './TextLink';

/** The props that the login page passes to each form. */
export interface LoginFormProps {
  /** The initial account. */
  userName: string;
  /** Unless this is false, the user still has to agree to the privacy policy. */
  isDisabled?: boolean;
  /** Starts with the account and its password, or in the e-mail edition with a code by e-mail. */
  showPassword: boolean;
  /** Returns false if the login wasn't tried. */
  loginAction(username: string, password: string, isInner?: boolean, isPasswordLogin?: boolean): boolean;
  fogotAction(username: string): void;
  privateShowAction(): void;
  privateUpdateAction(isDisabled: boolean): void;
  sendSms(account: string, kind?: 0 | 1): void;
}

/** The texts for one of the two ways to log in. */
interface ModeTexts {
  name: string;
  account: string;
  secret: string;
}

export interface FormLook {
  /** Shows both ways as tabs above the fields. Otherwise a link below them switches to the other way. */
  hasModeChoice: boolean;
  password: ModeTexts;
  sms: ModeTexts;
}

const isValid = (account: string, secret: string) => account.length >= 2 && secret.length >= 6;

export function LoginForm({ look, ...props }: LoginFormProps & { look: FormLook }) {
  const [byPassword, setByPassword] = useState(props.showPassword);
  const [typedAccount, setAccount] = useState(props.userName);
  const [secret, setSecret] = useState('');
  const [isSupplier, setSupplier] = useState(storage.isLoginInner() === '1');
  const [isRefused, setRefused] = useState(false);
  const [notice, setNotice] = useState(storage.loginNotice);
  const accountInput = useRef<TextInputNormalHandle>(null);
  const passwordInput = useRef<TextInputPasswordHandle>(null);
  const codeInput = useRef<{ focus(): void }>(null);
  const texts = byPassword ? look.password : look.sms;
  const account = typedAccount.trim();
  const valid = isValid(account, secret);

  /** A remembered password belongs to its account, so it is cleared when the account changes. */
  const changeAccount = (text: string) => {
    setAccount(text);
    passwordInput.current?.onClearRemembered();
  };

  const fillIn = ({ username, password }: LoginUser) => {
    accountInput.current?.onSetTextValue(username);
    setSecret(password);
    if (password) passwordInput.current?.onSetTextValue(password);
    else passwordInput.current?.onClearTextEntry();
  };

  /** After its account was removed from the list, the password must not stay in the field. */
  const forget = (removed: string) => {
    if (byPassword && removed === account) fillIn({ username: '', password: '' });
  };

  useRememberedPassword(props.userName, (password) => {
    // The user may have typed a password or another account meanwhile.
    if (!secret && typedAccount === props.userName) passwordInput.current?.onSetTextValue(password);
  });

  const switchMode = () => {
    setByPassword(!byPassword);
    setSecret('');
  };

  const submit = () => {
    storage.loginNotice = undefined;
    setNotice(undefined);
    if (!valid) {
      Toast.info(t('请输入用户名和密码'));
      return;
    }
    const isTried = props.loginAction(account, secret, !isSupplier, byPassword);
    setRefused(!isTried);
    // A code can be used only once.
    if (isTried && !byPassword) setSecret('');
  };

  const canSwitch = EditionConfig.hasPasswordLogin() && EditionConfig.isHasSmsLogin();
  const other = byPassword ? look.sms : look.password;
  const forgotLink = EditionConfig.hasForgetPwdModule() && (
    <TextLink text={t('忘记密码')} onPress={() => props.fogotAction(account)} />
  );

  return (
    <LoginFrame
      foot={
        EditionConfig.isShowPrivate() && (
          <ConsentRow
            agreed={props.isDisabled === false}
            isMissing={isRefused && props.isDisabled !== false}
            textCounts={!look.hasModeChoice}
            onChange={(agreed) => props.privateUpdateAction(!agreed)}
            onShowPolicy={props.privateShowAction}
          />
        )
      }
    >
      {look.hasModeChoice && canSwitch && (
        <ModeChoice modes={[look.password, look.sms]} chosen={texts} onSwitch={switchMode} />
      )}
      <View role="form" style={styles.fields}>
        <Field label={look.hasModeChoice ? undefined : t(texts.account)} filled={!!typedAccount}>
          {(inputProps) => (
            <SavedUserNameInput
              {...inputProps}
              ref={accountInput}
              placeholder={look.hasModeChoice ? t(texts.account) : ''}
              defaultValue={typedAccount}
              // E-mail addresses may be longer than account names.
              maxLength={byPassword && EditionConfig.hasEmailLogin() ? null : undefined}
              textContentType={byPassword ? 'username' : 'telephoneNumber'}
              keyboardType={byPassword ? 'default' : 'phone-pad'}
              onSelectUser={byPassword ? fillIn : undefined}
              onRemoveUser={forget}
              onChangeText={(text) =>
                text === '\n' ? (passwordInput.current ?? codeInput.current)?.focus() : changeAccount(text)
              }
            />
          )}
        </Field>
        <Field key={texts.name} label={look.hasModeChoice ? undefined : t(texts.secret)} filled={!!secret}>
          {(inputProps) => (
            <SecretInput
              {...inputProps}
              ref={passwordInput}
              codeRef={codeInput}
              placeholder={look.hasModeChoice ? t(texts.secret) : ''}
              byPassword={byPassword}
              value={secret}
              account={account}
              sendSms={props.sendSms}
              onChangeText={(text) => (text === '\n' ? submit() : setSecret(text))}
            />
          )}
        </Field>
      </View>
      {!look.hasModeChoice && (
        <View style={[styles.links, !canSwitch && styles.centred]}>
          {canSwitch && <TextLink text={t(other.name)} onPress={switchMode} />}
          {forgotLink}
        </View>
      )}
      {!!notice && (
        <AppText role="status" style={styles.tip}>
          {notice}
        </AppText>
      )}
      {!!EditionConfig.loginTips() && <AppText style={styles.tip}>{EditionConfig.loginTips()}</AppText>}
      {EditionConfig.hasInnerLoginModule() && <SupplierSwitch value={isSupplier} onChange={setSupplier} />}
      <ActionButton text={t('登 录')} isDisabled={() => !valid} style={styles.button} onPress={submit} />
      {look.hasModeChoice && <View style={styles.centred}>{forgotLink}</View>}
    </LoginFrame>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 16 },
  links: { flexDirection: 'row', justifyContent: 'space-between', marginTop: space.target },
  centred: { justifyContent: 'center', alignItems: 'center', marginTop: space.target },
  tip: { marginTop: space.target, color: color.errorText, fontSize: font.body, textAlign: 'center' },
  button: { marginTop: 28 },
});
