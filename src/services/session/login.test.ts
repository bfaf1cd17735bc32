/*
 * Checks logging in and out with the real client modules against a local test server, including
 * refusals, offline logins and the change from one user to another. Most tests log in, change the
 * stored state or the server's next reply, and then look at `storage`, at the outcome of the login
 * or at the requests that the server has received. All tests share one client and one server,
 * which are reset before each test. Work that the client leaves running in the background is
 * either polled for or started again and awaited by the test.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import { call } from '../../../server/testHelpers';

/**
 * The modules are required inside the function, so the client is not loaded before
 * `clientAndServer` calls it. Their exports are copied into one object; if two modules exported
 * the same name, the later one would win.
 */
const load = () => ({
  ...(require('#/core/constants') as typeof import('#/core/constants')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./login') as typeof import('./login')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('./endSession') as typeof import('./endSession')),
  ...(require('../account/accountCache') as typeof import('../account/accountCache')),
  ...(require('./loginDataCache') as typeof import('./loginDataCache')),
  ...(require('./pendingLogouts') as typeof import('./pendingLogouts')),
  ...(require('../tenant') as typeof import('../tenant')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
});

const { server, client } = clientAndServer(load);
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
});

const password = 'demo1234';
/**
 * Gives the text and seconds of a `LoginRefused`, any other error unchanged, and undefined if the
 * login succeeds. A test that expects a pair therefore also fails when the login is accepted by
 * mistake.
 */
const refusalOf = async (attempt: Promise<unknown>) => {
  const error = await attempt.then(
    () => undefined,
    (reason: unknown) => reason,
  );
  return error instanceof client.LoginRefused ? [error.message, error.seconds] : error;
};

test('a login opens a session that contains no password', async () => {
  const { storage, loginUser } = client;
  // The storage is empty, so no tenant has been chosen yet and the login leads to the choice.
  expect(await loginUser('zhanggong', password)).toBe('choice');
  expect([storage.isLogin(), storage.getUserId(), storage.getLoginUserName()]).toEqual([true, '9001', 'zhanggong']);
  expect(storage.loadUserInfo()?.accountInfo?.userTenants).toMatchObject([{ id: '3001', tenantId: '101' }]);
  // The whole storage is searched as text, so the password would be found under any key.
  expect(JSON.stringify(storage.storageData)).not.toContain(password);
});

test("a refused login shows the server's reason", async () => {
  const { loginUser, storage } = client;
  // Attempts 1 to 4 are refused as wrong passwords, and the fifth locks the account.
  for (let attempt = 1; attempt < 5; attempt++) {
    expect(await refusalOf(loginUser('ligong', 'wrong'))).toEqual(['账号或密码错误', 2]);
  }
  expect(await refusalOf(loginUser('ligong', 'wrong'))).toEqual(['账户已锁定，请1分30秒后重试！', 3]);
  // This text is not among those of `translateRefusal`. It is the decoded part after `error=` in
  // the server's message.
  expect(await refusalOf(loginUser('13800000031', '000000', 'sms'))).toEqual(['验证码错误', 2]);
  expect(storage.isLogin()).toBe(false);
});

// Exactly 60 seconds stay seconds, because minutes are split off only above 60. 90 seconds become
// 1 minute and a rest of 30, and a rest of 0 is left out. `NaN` counts as 0 and gives an empty
// text.
test.each([
  [60_000, '60秒'],
  [90_000, '1分30秒'],
  [120_000, '2分'],
  [Number.NaN, ''],
])('a lock of %d ms reads "%s"', (time, text) => {
  expect(client.lockTimeText(time)).toBe(text);
});

// In both cases the password is accepted and a token issued, but `accountOf` fails before
// `openSession` saves that token.
test.each([
  ['the account cannot be read', '/uaa/user', 500, { message: '' }],
  ['the login is refused at once', '/uaa/user', 401, { message: '' }],
])('when %s, the user is not logged in at the next start', async (_, path, status, body) => {
  await server.fail(path, { status, body });
  await expect(client.loginUser('zhanggong', password)).rejects.toThrow();
  expect(client.storage.isLogin()).toBe(false);
});

test.each([
  ['refuses the new token', () => server.fail('/uaa/user', { status: 401, body: {} })],
  [
    'accepts the new token and then fails',
    async () => {
      // This account has no `userTenants`, so `withTenants` asks for them after the new token has
      // been saved. The failure of that request is what makes `openSession` call `goBack`.
      const account = { qrnAccountId: '9007', accountInfo: { loginName: 'chenxi', name: '陈曦' } };
      await server.fail('/uaa/user', { status: 200, body: account });
      await server.fail('/uaa/auths/availableTenants');
    },
  ],
])('if the server %s, a second login leaves the first one as it was', async (_, prepare) => {
  const { storage, loginUser, openSession } = client;
  await loginUser('wangwu', password);
  // The quick login of the first user may be saved later, so it is not compared.
  const { account_wangwu: _quickLogin, ...before } = JSON.parse(JSON.stringify(storage.storageData));
  await prepare();
  await expect(openSession(undefined, await server.login('chenxi'))).rejects.toThrow();
  // `before` is a deep copy, so later changes to the storage cannot alter it. The match requires
  // every earlier value but permits additional entries.
  expect(storage.storageData).toMatchObject(before);
});

test.each([
  ['', 200],
  [', even if the server has no list of devices', 404],
])('a logout that did not reach the server is sent again at the next login%s', async (_, status) => {
  const { storage, loginUser, storePendingLogout } = client;
  if (status !== 200) await server.fail('/notification/notifications/devices', { status, always: true });
  await loginUser('zhanggong', password);
  const token = storage.getLoginToken();
  storePendingLogout(token);
  // Clearing only the token leaves the device logged out without telling the server, as after a
  // logout that got no answer.
  storage.saveLoginToken('');
  await loginUser('zhangjian', password);
  const headers = { authorization: `Bearer ${token}` };
  // Asks the server directly with the old token, because the client now uses the token of the
  // second user.
  const asks = async () => (await call(`${server.phoneUrl}/uaa/user`, { headers })).status;
  // `openSession` does not wait for `sendPendingLogouts`, so the test asks up to 50 times, 20 ms
  // apart, until the old token is refused.
  for (let tries = 0; tries < 50 && (await asks()) === 200; tries++) await new Promise((done) => setTimeout(done, 20));
  expect(await asks()).toBe(401);
  // The device's registration is removed first, while the old login is still valid.
  const released = (await server.requests()).filter(({ path }) => path.endsWith('/notifications/devices'));
  // The last request about devices must carry the old token and an empty device token.
  expect(released.at(-1)).toMatchObject({ headers, body: expect.stringContaining('"deviceToken":""') });
  expect(JSON.stringify(storage.storageData)).not.toContain(`["${token}"]`);
});

test('a login that is opened again by the same link is not ended by the earlier logout', async () => {
  const { storage, loginUser, openSession, storePendingLogout } = client;
  await loginUser('zhanggong', password);
  const token = storage.getLoginToken();
  storePendingLogout(token);
  storage.saveLoginToken('');
  // The token to be logged out is now the current one again. Its entry must disappear without a
  // logout being sent, or the new session would end.
  await openSession('zhanggong', token);
  const isDue = () => JSON.stringify(storage.storageData).includes(`["${token}"]`);
  for (let tries = 0; tries < 50 && isDue(); tries++) await new Promise((done) => setTimeout(done, 20));
  expect(isDue()).toBe(false);
  const headers = { authorization: `Bearer ${token}` };
  expect((await call(`${server.phoneUrl}/uaa/user`, { headers })).status).toBe(200);
});

test('a late reply to a logout does not end the next login', async () => {
  const { storage, loginUser, endSession } = client;
  await loginUser('zhanggong', password);
  // `endSession` waits at most 500 + 3000 ms. The logout request starts after 500 ms and is
  // answered after about 4500 ms, so the reply comes when the session has already been closed on
  // the device.
  await server.delay('/uaa/logout', 4000);
  await endSession();
  expect(storage.isLogin()).toBe(false);
  await loginUser('zhangjian', password);
  // From 3500 ms this reaches 5000 ms, past the late reply. `endServerLogin` then finds another
  // token in the storage and must not call `loginOut`. The whole test takes longer than Jest's
  // default limit of 5 seconds, hence its own.
  await new Promise((done) => setTimeout(done, 1500));
  const headers = { authorization: `Bearer ${storage.getLoginToken()}` };
  expect((await call(`${server.phoneUrl}/uaa/user`, { headers })).status).toBe(200);
}, 15_000);

test.each([
  ['clears the data on the device', () => client.endSession({ forget: true })],
  ['is removed from the list of users', () => client.LoginDataCache.removeSaveLoginUser('zhanggong')],
])('a user who %s is not logged in again with one tap', async (_, forget) => {
  const accounts = new client.AccountInfoCache();
  // Two users are remembered, to show that only the one who leaves is removed.
  for (const name of ['ligong', 'zhanggong']) await client.LoginDataCache.renewPassword(name, password);
  client.storage.saveLoginUserName('zhanggong');
  expect(await accounts.getCurrentAccountInfo()).toEqual({ key: 'zhanggong', value: password });
  await forget();
  expect(await accounts.getCurrentAccountInfo()).toBeUndefined();
  expect(await client.LoginDataCache.loadLoginUsers()).toEqual([{ username: 'ligong', password }]);
});

test('a user who clears the data on the device disappears from the list under all names', async () => {
  const { storage, loginUser, openSession, LoginDataCache } = client;
  await loginUser('zhanggong', password);
  await LoginDataCache.saveLoginUser('zhanggong', password);
  // Opens the same account under a second name. The list still has it under the first, so
  // `endSession` must remove all names from `ownNames()`, which it collects before `resetData()`
  // clears the storage.
  await openSession('13800000001', storage.getLoginToken());
  await client.endSession({ forget: true });
  expect(await LoginDataCache.loadLoginUsers()).toEqual([]);
});

test('a login that the server has ended is also over in web modules', async () => {
  const { storage, loginUser, requestJSON, sessionSlots } = client;
  // The slot is filled only for this test and deleted at the end, because the client is shared
  // with the tests that follow.
  sessionSlots.forgetWebLogins = jest.fn();
  await loginUser('zhanggong', password);
  await server.fail('/uaa/user', { status: 401 });
  // An expired login resolves with undefined instead of rejecting; the reason is left in
  // `loginNotice`.
  expect(await requestJSON('/uaa/user', { method: 'GET' })).toBeUndefined();
  expect(storage.loginNotice).toBe('登录已失效，请重新登录');
  expect(sessionSlots.forgetWebLogins).toHaveBeenCalledTimes(1);
  delete sessionSlots.forgetWebLogins;
});

test('a busy server is asked three times', async () => {
  const path = '/uaa/oauth/token';
  // Two failures are used up by the first login, whose third request succeeds. The second login
  // fails three times and gives up, which makes 3 + 3 = 6 requests.
  await server.fail(path, { status: 504 });
  await server.fail(path, { status: 504 });
  await client.loginUser('zhanggong', password);
  await server.fail(path, { status: 504, always: true });
  // The user is known on this device by now, but a 504 must still be reported and not lead to an
  // offline login.
  await expect(client.loginUser('zhanggong', password)).rejects.toMatchObject({ response: { status: 504 } });
  expect((await server.requests()).filter((request) => request.path === path)).toHaveLength(6);
});

describe('on a device that remembers a tenant and project', () => {
  // This runs after the outer `beforeEach`, which would otherwise clear these values. '101' is the
  // tenant, and '3001' is the first user's membership in it.
  beforeEach(() => {
    client.storage.saveLastTenant('101');
    client.storage.saveTenant('3001');
    client.storage.saveProject('2001', '滨江花园一期');
  });

  test('the next user acts under their own member id', async () => {
    expect(await client.loginUser('zhangjian', password)).toBe('home');
    // `applyMembership` looks up tenant '101' among the new user's own tenants and replaces '3001'
    // with '31'.
    expect(client.storage.getMemberId()).toBe('31');
    expect(client.storage.getTenantName()).toBe('示例建设集团');
  });

  test('a user of another tenant has to choose', async () => {
    expect(await client.loginUser('chenxi', password)).toBe('choice');
    // Without a membership in '101' the remembered tenant is forgotten, and both ids read '0'.
    expect([client.storage.getMemberId(), client.storage.getTenantId()]).toEqual(['0', '0']);
  });

  test('a message about the project in which the user was last leaves the project of the next user', async () => {
    const { storage, loginUser, enterProject, findUserTenant } = client;
    // This is the project that the first user enters below, and later the one that the message is
    // about.
    const own = { orgId: '2002', orgType: 'PROJECT', name: '滨江花园二期' };
    for (const [name, id] of [
      ['zhanggong', own.orgId],
      ['zhangjian', '2001'],
    ] as const) {
      // The second user comes last, so the device ends up with project '2001', while the first
      // user's own last project is '2002'.
      await loginUser(name, password);
      const membership = findUserTenant('101');
      if (membership) await enterProject({ id, name: `project ${id}` }, membership);
      storage.logout();
    }
    expect(await loginUser('zhanggong', password)).toBe('home');
    // The project of the device wins over the user's own last one.
    expect(storage.loadProject()).toBe('2001');
    expect(storage.loadLocalConfig('101')).toMatchObject({ orgId: '2001', orgName: 'project 2001' });
    storage.setTempProjectInfo('101', own);
    // The message must switch the project even though it names the one that this user had entered
    // before.
    expect(storage.loadProject()).toBe(own.orgId);
  });

  test('web modules get the organisation if the login of the last user expired at the enterprise level', async () => {
    const { storage, loginUser, enterProject, findUserTenant, switchPortal, processUrlParams } = client;
    await loginUser('zhanggong', password);
    const membership = findUserTenant('101');
    if (membership) await enterProject({ id: '2001', name: '滨江花园一期' }, membership);
    storage.logout();
    await loginUser('zhangjian', password);
    await switchPortal({ id: '1', type: 'COMPANY', name: '示例建设集团' });
    // The login ends here without `logout()`, so the second user's choice of the enterprise level
    // is still stored when the first user returns.
    storage.saveLoginToken('');
    expect(await loginUser('zhanggong', password)).toBe('home');
    expect(processUrlParams('{orgId} {orgType}')).toBe('1 COMPANY');
  });

  test('a user whose project is in offline mode returns to it, even if the account comes without its tenants', async () => {
    await client.loginUser('zhanggong', password);
    client.setOfflineModal(true);
    client.storage.logout();
    const accountInfo = { loginName: 'zhanggong', name: '张工', qrnAccountId: '9001' };
    // `fail` with status 200 simply replaces the reply. It has no `userTenants`, so `withTenants`
    // must add them before the membership is looked up.
    await server.fail('/uaa/user', { status: 200, body: { qrnAccountId: '9001', accountInfo } });
    expect(await client.loginUser('zhanggong', password)).toBe('home');
    expect(client.storage.getMemberId()).toBe('3001');
  });
});

test('a login without an expiry date does not keep that of the previous one', async () => {
  const { storage, loginUser } = client;
  await loginUser('zhangjian', password);
  // An expiry date of 1 is long past. If the next login left it in place, the new session would
  // count as expired at once.
  storage.saveLoginTokenExp(1);
  // Logging in by SMS needs a code that the server has sent before, and `loginUser` does not
  // request one.
  await fetch(`${server.phoneUrl}/uaa/user/sms/code?mobile=13800000031&type=login`);
  await loginUser('13800000031', '123456', 'sms');
  expect(storage.checkLoginTokenExp()).toBe(false);
});

test('a login lasts as long as the server says, even if the clock of the device is wrong', async () => {
  const { storage, loginUser } = client;
  const [hour, years] = [3600_000, 1000 * 24 * 3600_000];
  // Keeps the real function, because the mock below would otherwise call itself.
  const now = Date.now;
  // The test server uses the same clock, so the reply contains the expiry date that a correct clock would give.
  const exp = Math.floor((now() + hour) / 1000);
  // The device is 1000 days ahead. Compared directly with this clock, a login valid for one more
  // hour would already be over, so `onDeviceClock` has to convert the date.
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + years);
  await server.fail('/uaa/oauth/token', { status: 200, body: { access_token: await server.login('zhanggong'), exp } });
  await loginUser('zhanggong', password);
  expect(storage.checkLoginTokenExp()).toBe(false);
  // Two hours later on the same wrong clock, the login of one hour must have ended.
  clock.mockImplementation(() => now() + years + 2 * hour);
  expect(storage.checkLoginTokenExp()).toBe(true);
  clock.mockRestore();
});

describe('offline', () => {
  const goOffline = () => client.storage.setOfflineState(false);

  test('a user who has logged in here before can log in, but only with the right password', async () => {
    const { storage, loginUser, AccountInfoCache } = client;
    await loginUser('zhanggong', password);
    // `loginUser` saves the password in the background. Saving it again and waiting ensures that
    // the offline check has something to compare with.
    await new AccountInfoCache().saveAccountInfo('zhanggong', password);
    const token = storage.getLoginToken();
    storage.saveLoginToken('');
    goOffline();
    expect(await refusalOf(loginUser('zhanggong', 'wrong'))).toEqual(['登录失败', 2]);
    // This user has never logged in here, so there is neither a stored account nor an offline
    // token.
    expect(await refusalOf(loginUser('ligong', password))).toEqual(['登录失败', 2]);
    expect(storage.isLogin()).toBe(false);
    await loginUser('zhanggong', password);
    expect(storage.getLoginToken()).toBe(token);
  });

  test('a user can also log in if the server does not answer, and the login lasts as long', async () => {
    const { storage, loginUser, AccountInfoCache, RequestError } = client;
    // The spies must replace functions on the modules themselves. `client` holds only copies of
    // the exports, which `login.ts` does not use.
    const api: typeof import('../account/api') = require('../account/api');
    const connectivity: typeof import('#/transport/network/connectivity') = require('#/transport/network/connectivity');
    await loginUser('zhanggong', password);
    await new AccountInfoCache().saveAccountInfo('zhanggong', password);
    storage.saveLoginToken('');
    const silence = new RequestError('暂无网络，请稍后重试');
    const lost = [
      jest.spyOn(api, 'normalToken').mockRejectedValue(silence),
      jest.spyOn(connectivity, 'isConnected').mockReturnValue(false),
    ];
    expect(await refusalOf(loginUser('zhanggong', 'wrong'))).toEqual(['登录失败', 2]);
    // A user unknown to this device gets the original error, since only known users may fall back
    // to the offline login.
    expect(await refusalOf(loginUser('ligong', password))).toBe(silence);
    expect(storage.isLogin()).toBe(false);
    await loginUser('zhanggong', password);
    expect(storage.isLogin()).toBe(true);
    for (const mock of lost) mock.mockRestore();
  });

  test('the next user works under their own name', async () => {
    const { storage, loginUser, AccountInfoCache } = client;
    await loginUser('zhangjian', password);
    await new AccountInfoCache().saveAccountInfo('zhangjian', password);
    // The second login leaves its own user and membership '3001' on the device. The offline login
    // must replace both with those stored for the first user.
    await loginUser('zhanggong', password);
    storage.saveLastTenant('101');
    storage.saveTenant('3001');
    storage.saveProject('2001', '滨江花园一期');
    storage.saveLoginToken('');
    goOffline();
    expect(await loginUser('zhangjian', password)).toBe('home');
    expect([storage.loadUserInfo()?.name, storage.getMemberId()]).toEqual(['张检', '31']);
  });

  test('without a network the next user starts in their own last project, the only one with data here', async () => {
    const { storage, loginUser, AccountInfoCache, findUserTenant, enterProject } = client;
    for (const [name, id] of [
      ['ligong', '2002'],
      ['zhanggong', '2001'],
    ] as const) {
      await loginUser(name, password);
      await new AccountInfoCache().saveAccountInfo(name, password);
      const membership = findUserTenant('101');
      if (membership) await enterProject({ id, name: `project ${id}` }, membership);
      storage.logout();
    }
    goOffline();
    expect(await loginUser('ligong', password)).toBe('home');
    // The device was last in '2001', for which this user has no stored menus.
    // `selectStoredProject` therefore takes '2002' from the user's recent projects.
    expect([storage.loadProject(), storage.loadCurrentProjectName()]).toEqual(['2002', 'project 2002']);
  });

  test('a password kept by an earlier version is accepted once and then no longer readable', async () => {
    const { storage, AccountInfoCache } = client;
    const accounts = new AccountInfoCache();
    // Stores the password in plain form. A wrong attempt is refused, and the first correct one
    // replaces the entry with a form that no longer contains the password.
    storage.saveAccountInfo('zhanggong', password);
    expect(await accounts.checkAccountInfo('zhanggong', 'wrong')).toBe(false);
    expect(await accounts.checkAccountInfo('zhanggong', password)).toBe(true);
    expect(JSON.stringify(storage.getAccountInfo('zhanggong'))).not.toContain(password);
    // The replaced entry must still accept the right password and refuse a wrong one.
    expect(await accounts.checkAccountInfo('zhanggong', password)).toBe(true);
    expect(await accounts.checkAccountInfo('zhanggong', 'wrong')).toBe(false);
  });
});
