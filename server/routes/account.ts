import type { Context } from '../context';
import { accounts } from '../data/accounts';
import { tenantOf } from '../data/tenants';
import { Refusal } from '../refusal';
import { get, put } from '../router';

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

/** Another system hands over a login; the client gets a session of its own for it. */
function exchangeToken(context: Context) {
  const username = context.state.userOf(context.query('token'));
  const account = context.state.of(accounts).find((one) => one.username === username);
  if (!account) throw new Refusal(401, '单点登录失败');
  context.token = context.state.openSession(account.username).access_token;
  return { ...accountRecord(context), token: context.token };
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
