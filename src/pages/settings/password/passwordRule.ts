import { EditionConfig } from '#/core/edition';

const kinds = [/\d/, /[a-z]/i, /[^\da-z]/i];

/** A new password needs at least two of: digits, letters, other characters. */
export const isStrong = (password: string, shortest: number, longest: number): boolean =>
  password.length >= shortest &&
  password.length <= longest &&
  kinds.filter((kind) => kind.test(password)).length >= 2 &&
  EditionConfig.validPassword(password);

/** Why this password cannot replace the initial one. Undefined if it can. */
export const newPasswordProblem = (old: string, password: string, repeated: string): string | undefined => {
  if (password.length < 8 || password.length > 16) return '请填写8到16位的密码';
  if (!isStrong(password, 8, 16)) return EditionConfig.passwordRuleTip('请输入8-16位数字、字母和符号至少包含两种。');
  if (password !== repeated) return '两次输入的密码不一致';
  return password === old ? '新密码不能与旧密码相同' : undefined;
};
