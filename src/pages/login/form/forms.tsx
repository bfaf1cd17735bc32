/*
 * Provides three variants of one login form, which differ in their labels and in whether the user
 * can choose a mode. The new style also asks for consent to the privacy policy when it appears.
 */
import { useEffect, useEffectEvent } from 'react';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { type FormLook, LoginForm, type LoginFormProps } from './LoginForm';

const account: FormLook = {
  hasModeChoice: false,
  password: { name: '账户密码登录', account: '账户名', secret: '密码' },
  sms: { name: '验证码登录', account: '手机号', secret: '短信验证码' },
};

/**
 * Here the password slot holds the login by mail, whose secret is a code and not a password.
 */
const code: FormLook = {
  hasModeChoice: false,
  password: { name: '邮箱验证码登录', account: '邮箱', secret: '验证码' },
  sms: { name: '短信验证码登录', account: '手机号', secret: '验证码' },
};

const newStyle: FormLook = {
  hasModeChoice: true,
  password: { name: '账户密码登录', account: '请输入账户名', secret: '请输入密码' },
  sms: { name: '验证码登录', account: '请输入手机号', secret: '请输入验证码' },
};

export const AccountLoginView = (props: LoginFormProps) => <LoginForm look={account} {...props} />;
export const CodeLoginView = (props: LoginFormProps) => <LoginForm look={code} {...props} />;

export function NewStyleLoginView(props: LoginFormProps) {
  // An effect event sees the current props, although the effect that calls it runs only on
  // mounting.
  const ask = useEffectEvent(async () => {
    // A single earlier consent is enough to skip the question.
    if (!EditionConfig.isShowPrivateAlert() || storage.isPrivateAgreeEver()) return;
    const { askForConsent } = await import('./askForConsent');
    askForConsent({ onShowPolicy: props.privateShowAction, onAgree: () => props.privateUpdateAction(false) });
  });
  useEffect(() => void ask(), []);
  return <LoginForm look={newStyle} {...props} />;
}
