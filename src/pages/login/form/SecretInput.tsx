import { type Ref, useEffect } from 'react';
import type { TextStyle } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { on } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { TextInputPassword, type TextInputPasswordHandle, TextInputSmsCode } from '#/widgets/inputs/TextInputs';

interface Props {
  /** The password field. */
  ref: Ref<TextInputPasswordHandle>;
  /** The field for a code. */
  codeRef: Ref<{ focus(): void }>;
  placeholder: string;
  byPassword: boolean;
  value: string;
  /** The phone number or e-mail address that gets the code. */
  account: string;
  sendSms: (account: string, kind: 0 | 1) => void;
  onChangeText: (text: string) => void;
  inputStyle?: TextStyle;
  onFocus: () => void;
  onBlur: () => void;
}

/** The first group of exactly six digits in a text message. */
const codeInMessage = (text: string): string => text.split(/\D+/).find((digits) => digits.length === 6) ?? '';

/** The field for the password, or for a code that was sent to the user. */
export function SecretInput({ ref, codeRef, byPassword, account, sendSms, ...rest }: Props) {
  const report = useLatest(rest.onChangeText);
  useEffect(() => {
    if (byPassword) return;
    return on('fillLoginSmsCode', ({ smsBody }) => {
      if (smsBody) report.current(codeInMessage(smsBody));
    });
  }, [byPassword]);
  if (byPassword && !EditionConfig.hasEmailLogin()) return <TextInputPassword ref={ref} {...rest} />;
  const kind = byPassword ? 1 : 0;
  return (
    <TextInputSmsCode
      ref={codeRef}
      {...rest}
      type={kind}
      phone={account}
      sendSms={(address) => sendSms(address, kind)}
    />
  );
}
