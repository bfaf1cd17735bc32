import { randomInt, randomUUID } from 'node:crypto';
import type { Context } from '../context';
import { type Account, accounts, messageCode } from '../data/accounts';
import { captcha } from '../pictures';
import { get, post, Reply } from '../router';

/** The digits of the captcha pictures, and the phones to which a code was sent. */
const pictures = () => new Map<string, string>();
const phones = () => new Set<string>();

function picture(context: Context) {
  const key = randomUUID();
  const text = String(randomInt(1000, 10_000));
  context.state.of(pictures).set(key, text);
  return new Reply('image/png', captcha(text), { 'signup-key': key, 'Cache-Control': 'no-store' });
}

const known = (context: Context, name: string): Account | undefined =>
  context.state.of(accounts).find((one) => one.phone === name || one.username === name);

const fromBase64 = (text: string) => Buffer.from(text, 'base64').toString('utf8');

function sendCode(context: Context) {
  const key = context.query('signupKey');
  const text = context.state.of(pictures).get(key);
  context.state.of(pictures).delete(key);
  const account = known(context, context.query('mobile'));
  if (!text || text !== context.query('captcha') || !account) {
    return { code: 601, message: '账户名或图片验证码错误' };
  }
  context.state.of(phones).add(account.username);
  return { code: 200, message: '' };
}

function isRight(context: Context, account: Account | undefined, code: string): account is Account {
  return account !== undefined && context.state.of(phones).has(account.username) && code === messageCode;
}

const verify = (context: Context) =>
  isRight(context, known(context, context.query('mobile')), context.query('verifyCode'))
    ? { code: '200' }
    : { code: '601', message: '短信验证码错误' };

function reset(context: Context) {
  const account = known(context, fromBase64(context.query('mobile')));
  const password = fromBase64(context.query('pwd'));
  if (!isRight(context, account, fromBase64(context.query('code'))) || password.length < 6) {
    return { code: '601', message: '短信验证码或密码错误' };
  }
  account.password = password;
  context.state.of(phones).delete(account.username);
  return { code: '200' };
}

/** Imitates the reply of the sliding captcha's service about an account. */
function identity(context: Context) {
  const exists = known(context, context.query('identity')) !== undefined;
  const inner = exists ? { code: '200', message: '' } : { code: '0', message: '手机号未注册' };
  return { success: true, code: '200', responseData: JSON.stringify(inner) };
}

const root = '/uaa/user/password/forgot';

export const routes = [
  get(`${root}/captcha`, picture, 'everybody'),
  get(
    `${root}/check`,
    (context) => (known(context, context.query('identity')) ? { code: '200' } : { code: '0', message: '手机号未注册' }),
    'everybody',
  ),
  get(`${root}/code`, sendCode, 'everybody'),
  get(`${root}/code/verify`, verify, 'everybody'),
  post(`${root}/reset`, reset, 'everybody'),
  get('/uaa/api/identity', identity, 'everybody'),
];
