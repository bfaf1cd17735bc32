import * as account from '#/services/account';
import { LoginDataCache } from '#/services/session/loginDataCache';

/** Error messages for accounts that the server refuses, by the code inside its reply. */
const refusals: Record<string, string> = {
  111030: '账号尚未激活，激活短信发送失败，请稍后重试',
  111031: '账号未激活，已向该手机发送激活短信，请查收',
  0: '手机号未注册，请联系管理员',
  11008: '手机号校验失败，请检查后重试',
  11001: '手机号校验失败，请检查后重试',
};

const isCode = (code: string | number | undefined, ...accepted: string[]) => accepted.includes(String(code));

const innerCode = ({ responseData }: account.IdentityReply): string => {
  const data: { code?: string | number } | null = JSON.parse(responseData || '{}');
  return String(data?.code ?? '');
};

/** Checks whether the account exists and the captcha is correct. Returns an error message if not. */
export const checkIdentity = async (proof: string, userName: string): Promise<string | undefined> => {
  const reply = await account.captchaIdIdentity(proof, userName);
  if (!reply?.success) return '请求出错';
  return refusals[innerCode(reply)] ?? (isCode(reply.code, '200', '200 OK') ? undefined : '手机号或图片验证码填写错误');
};

export const sendResetCode = async (
  userName: string,
  captcha: string,
  signupKey: string,
): Promise<string | undefined> => {
  const reply = await account.forgotCode(userName, captcha, signupKey);
  return isCode(reply?.code, '200')
    ? undefined
    : '账户名或图片验证码错误(注意短信验证码有1分钟1次、1小时3次、1天10次限制)!';
};

export const resetPassword = async (userName: string, code: string, password: string): Promise<string | undefined> => {
  const reply = await account.forgotReset(userName, code, password);
  if (!isCode(reply?.code, '200', '0')) return '短信验证码或密码错误';
  for (const name of LoginDataCache.namesOf(userName)) await LoginDataCache.renewPassword(name, password);
  return undefined;
};

/** Hides the middle, as in "138****0001". A short name is shown in full. */
export const masked = (userName: string): string => userName.replace(/^(.{3}).*(.{4})$/, '$1****$2');
