import type { Context } from '../context';
import { tenantOf } from '../data/tenants';
import { Refusal } from '../refusal';
import { get, put, Reply } from '../router';
import { sessionCookie } from '../session';

const tenantsOf = (context: Context) =>
  context.user.members.map(({ id, tenantId }) => ({ id, tenantId, tenantName: tenantOf(tenantId).name }));

function accountRecord(context: Context) {
  const { id, username, name, phone, email } = context.user;
  return {
    username,
    name,
    qrnAccountId: id,
    initPassword: false,
    accountInfo: { loginName: username, name, phone, email, qrnAccountId: id, userTenants: tenantsOf(context) },
  };
}

/** Accepts a login from another system. Returns the account and sets a session cookie in the browser. */
function exchangeToken(context: Context) {
  context.token = context.query('token');
  const record = { ...accountRecord(context), token: context.token };
  return new Reply('application/json; charset=utf-8', JSON.stringify(record), sessionCookie(context.token));
}

function changePassword(context: Context) {
  const { oldPassword, newPassword } = context.body<{ oldPassword: string; newPassword: string }>(
    'oldPassword',
    'newPassword',
  );
  const { user } = context;
  if (user.password !== oldPassword) throw new Refusal(400, '原密码错误');
  user.password = newPassword;
}

export const routes = [
  get('/uaa/user', accountRecord, 'user'),
  get('/uaa/auths/availableTenants', tenantsOf, 'user'),
  get('/uaa/oauth/authorize', exchangeToken, 'everybody'),
  put('/uaa/user/password', changePassword, 'user'),
];
