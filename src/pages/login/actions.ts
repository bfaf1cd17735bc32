import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { requestAll } from '#/platform/device/permissions';
import * as account from '#/services/account';
import { type LoginKind, type LoginOutcome, lockTimeText, loginUser, openSession } from '#/services/session/login';
import { ErrorUtil } from '#/transport/ErrorUtil';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { showLoginFailure } from './showLoginFailure';

/** Resolves to what follows the login, or to undefined if it was refused and the user was told. */
const outcomeOf = async (attempt: Promise<LoginOutcome>): Promise<LoginOutcome | undefined> => {
  try {
    const outcome = await attempt;
    requestAll(['storage', 'camera', 'microphone', 'location']).catch((error: unknown) =>
      logError('permissions', error),
    );
    return outcome;
  } catch (error) {
    showLoginFailure(error);
    return undefined;
  }
};

const kindOf = (isInner: boolean, usePassword: boolean): LoginKind => {
  if (isInner) return 'ticket';
  if (!usePassword) return 'sms';
  return EditionConfig.hasEmailLogin() ? 'email' : 'password';
};

/** `secret` is the password, or the code that was sent to the user. */
export const login = (userName: string, secret: string, isInner = false, usePassword = true) =>
  outcomeOf(loginUser(userName, secret, kindOf(isInner, usePassword)));

/** Uses the session of another application. The text has four parts: the second is the user, the fourth the token. */
export const loginThird = async (text: string): Promise<LoginOutcome | undefined> => {
  const [, userName, , token, ...more] = text.split('_');
  if (userName && token && !more.length) return outcomeOf(openSession(userName, token));
  Toast.info(t('第三方登录失败'), 2);
  return undefined;
};

const codeAnswer = ({ code, message }: account.CodeReply): string => {
  if (code === '0') return t('发送成功');
  if (code === '-1') return t('账户已锁定，请{{time}}后重试！', { time: lockTimeText(Number(message)) });
  return message ?? '';
};

/** Sends a login code to a phone (kind 0) or to an e-mail address (kind 1). */
export const sendSms = async (address: string, kind: 0 | 1 = 0): Promise<void> => {
  try {
    const reply = await (kind === 1 ? account.sendEmail(address) : account.sendSms(address));
    const text = reply?.data && codeAnswer(reply.data);
    if (text) Toast.info(text, 3);
  } catch (error) {
    ActionModal.close();
    ErrorUtil.handleError(error, () => Toast.info(t('发送失败，请稍后重试'), 3));
  }
};
