/*
 * Draws a field for a verification code, with a button that requests one. A press checks `phone`
 * against the pattern for its type: a bad account gives a toast, a good one goes to
 * `startCountdown`, which calls `sendSms` unless it is still counting. The countdown lives outside
 * the component, so every mounted field shows the same seconds and opening the page again does not
 * reset them.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import {
  type BlurEvent,
  type FocusEvent,
  type StyleProp,
  StyleSheet,
  type TextInput,
  type TextStyle,
  View,
} from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { AppText } from '../AppText';
import { Toast } from '../overlay/Toast';
import { TouchTarget } from '../TouchTarget';
import { useEditableValue } from '../useEditableValue';
import { keepFocus } from './keepFocus';
import { LineInput } from './LineInput';
import { startCountdown, useCountdown } from './smsCountdown';
import { styles } from './styles';

/** Where the code is sent: 0 for a mobile number, 1 for an e-mail address. */
type AccountType = 0 | 1;

const accounts = {
  0: { pattern: /^1[3456789]\d{9}$/, name: '手机号' },
  1: { pattern: /^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/, name: '邮箱' },
} as const;

interface Props {
  ref?: Ref<{ focus(): void }>;
  value?: string;
  placeholder: string;
  onBlur?: (event: BlurEvent) => void;
  onFocus?: (event: FocusEvent) => void;
  onChangeText: (text: string) => void;
  inputStyle?: StyleProp<TextStyle>;
  sendSms?: (account: string) => void;
  /** The mobile number or e-mail address for the code. */
  phone?: string;
  type?: AccountType;
}

export function TextInputSmsCode(props: Props) {
  const { value = '', placeholder, onBlur, onFocus, onChangeText, inputStyle, sendSms, phone = '', type = 0 } = props;
  const input = useRef<TextInput>(null);
  // The empty list is enough, because `focus` looks up the input only when it is called.
  useImperativeHandle(props.ref, () => ({ focus: () => input.current?.focus() }), []);
  const [text, setText] = useEditableValue(value);
  const seconds = useCountdown();
  const { pattern, name } = accounts[type];
  const valid = pattern.test(phone);
  // Affects only the colour of the label. The test is for null because 0 is still a second of
  // waiting, shown as 重试(0).
  const ready = seconds === null && valid;

  // The button stays pressable during the countdown, and `startCountdown` drops such a press. A
  // bad account gives the toast even then.
  const askForCode = () => {
    if (valid) startCountdown(() => sendSms?.(phone));
    else Toast.info(t('请填写正确格式的') + t(name));
  };

  return (
    <View>
      <LineInput
        ref={input}
        value={text}
        placeholder={placeholder}
        maxLength={8}
        returnKeyType="done"
        inputAccessoryViewButtonLabel={t('完成')}
        keyboardType={platformName === 'ios' ? 'number-pad' : 'numeric'}
        textContentType="oneTimeCode"
        autoComplete="one-time-code"
        style={[{ paddingRight: 100 }, inputStyle]}
        onChangeText={(next) => {
          // The return key arrives as a line feed, which the parent gets but the text must not.
          if (next !== '\n') setText(next);
          onChangeText(next);
        }}
        onBlur={onBlur}
        onFocus={onFocus}
      />
      <View {...keepFocus} style={[styles.style_input_action, { width: 'auto' }]}>
        <View style={own.separator} />
        <TouchTarget reach={{ y: 12 }} role="button" style={own.send} onPress={askForCode}>
          <AppText style={[own.label, { color: ready ? AppTheme.primaryColor : color.hint }]}>
            {seconds === null ? t('获取验证码') : `${t('重试')}(${seconds})`}
          </AppText>
        </TouchTarget>
      </View>
    </View>
  );
}

const own = StyleSheet.create({
  separator: { width: 1, height: 20, marginRight: 8, backgroundColor: color.lineDay },
  send: { minWidth: 80, alignItems: 'center' },
  label: { fontSize: font.body },
});
