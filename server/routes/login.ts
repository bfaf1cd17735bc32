/*
 * Opens and ends user sessions. The password, code and form logins all go through one check, which
 * counts failures by entered name in the context's state and gives back the account for which a
 * session is then opened. The token route returns that session, while the form login puts its
 * access token in a cookie. A code login works only after one of the code routes has recorded the
 * address in the same state.
 */
import type { Context } from '../context';
import type { Account } from '../data/accounts';
import { accounts, messageCode } from '../data/accounts';
import { Refusal } from '../refusal';
import { get, post, Reply } from '../router';
import { endedCookie, sessionCookie } from '../session';

const lockTime = 90_000;
const allowedAttempts = 5;

const fromBase64 = (text: string) => Buffer.from(text, 'base64').toString('utf8');

/**
 * Failed attempts by the entered name. Unknown names are also locked, so that a lock does not reveal which accounts
 * exist.
 */
const attempts = () => new Map<string, { wrong: number; lockedUntil: number }>();

/** Returns the account if the secret is correct. Five failed attempts in a row lock the name for a while. */
function check(context: Context, name: string, isRight: (account: Account) => boolean, refusal: string): Account {
  const known = context.state.of(attempts);
  const { wrong, lockedUntil } = known.get(name) ?? { wrong: 0, lockedUntil: 0 };
  // Positive only while a lock runs. Attempts during that time are refused before the account is
  // looked up and do not lengthen the lock; afterwards the stored count is 0, so counting starts
  // afresh.
  const left = lockedUntil - Date.now();
  if (left > 0) throw new Refusal(401, `USER_LOCKED_${left}`);

  const account = context.state.of(accounts).find((one) => [one.username, one.phone, one.email].includes(name));
  if (account && isRight(account)) {
    known.delete(name);
    return account;
  }
  // With five attempts allowed, finding 0 to 3 earlier failures stores 1 to 4 and gives the
  // ordinary refusal. The attempt that finds 4 falls through and locks the name for 90 seconds.
  if (wrong + 1 < allowedAttempts) {
    known.set(name, { wrong: wrong + 1, lockedUntil: 0 });
    throw new Refusal(401, refusal);
  }
  known.set(name, { wrong: 0, lockedUntil: Date.now() + lockTime });
  throw new Refusal(401, `USER_LOCKED_${lockTime}`);
}

function byPassword(context: Context) {
  const password = fromBase64(context.query('password'));
  return check(
    context,
    fromBase64(context.query('username')),
    (one) => one.password === password,
    'USER_PASSWORD_ERROR',
  );
}

/**
 * Holds addresses that asked for a code, not the codes themselves.
 */
const codesSent = () => new Set<string>();

function sendCode(context: Context, address: string) {
  const known = context.state.of(accounts).some((one) => one.phone === address || one.email === address);
  // An unregistered address gets an ordinary answer with code 1 instead of a Refusal, and nothing
  // is recorded for it.
  if (!known) return { code: '1', message: '该账号未注册' };
  context.state.of(codesSent).add(address);
  return { code: '0' };
}

/** A code must be requested first, and is valid only once. */
function byCode(context: Context, address: string) {
  const sent = context.state.of(codesSent);
  const right = sent.has(address) && context.query('captchaCode') === messageCode;
  const account = check(context, address, () => right, `error=${encodeURIComponent('验证码错误')}`);
  // Reached only after a successful check, so a wrong code leaves the request standing and the
  // user can try again without asking for another.
  sent.delete(address);
  return account;
}

function token(context: Context) {
  // The entries are functions so that only the chosen login runs and counts as an attempt.
  const account = {
    password: () => byPassword(context),
    sms: () => byCode(context, context.query('mobile')),
    email: () => byCode(context, context.query('email')),
  }[context.query('grant_type')];
  if (!account) throw new Refusal(400, '不支持的登录方式');
  return context.state.openSession(account().username);
}

/** Login with a cookie, for pages that other systems open in the same browser. */
function formLogin(context: Context) {
  const form = new URLSearchParams(context.request.body.toString('utf8'));
  const password = form.get('password');
  const account = check(context, form.get('username') ?? '', (one) => one.password === password, 'USER_PASSWORD_ERROR');
  const session = context.state.openSession(account.username).access_token;
  return new Reply('text/html; charset=utf-8', '<!doctype html><title>登录成功</title>', sessionCookie(session));
}

const logout = (context: Context) => {
  context.state.sessions.delete(context.token);
  return new Reply('text/plain; charset=utf-8', 'ok', endedCookie);
};

export const routes = [
  post('/uaa/oauth/token', token, 'everybody'),
  get('/uaa/user/sms/code', (context) => sendCode(context, context.query('mobile')), 'everybody'),
  get('/uaa/user/email/code', (context) => sendCode(context, context.query('email')), 'everybody'),
  post('/uaa/login', formLogin, 'everybody'),
  get('/login', () => ({}), 'user'),
  get('/uaa/logout', logout, 'everybody'),
  get('/logout', logout, 'everybody'),
];
