/*
 * Runs the request functions against a local test server and checks both ends: what the server
 * received, and what the caller and the user get back. Before each test the server is reset and
 * one user is logged in within one tenant. Tests then prepare the next reply with `fail`, `delay`,
 * `loseReply` or `expire`, send a request, and read the server's record of it. Several tests
 * change the login or tenant between the start of a request and its end, so the order of their
 * steps is what they test.
 */
import { inspect } from 'node:util';
import type { OuterOptions, RequestOptions } from './request';
import { clientAndServer } from './testing/localServer';

/**
 * The modules are required when this function runs, not when the test file is loaded. The `typeof
 * import` parts are only types and load nothing.
 */
const load = () => ({
  ...(require('./request') as typeof import('./request')),
  ...(require('./webRequests') as typeof import('./webRequests')),
  ...(require('./RequestError') as typeof import('./RequestError')),
  ...(require('#/widgets/overlay/stack') as typeof import('#/widgets/overlay/stack')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/storage/files') as typeof import('#/platform/storage/files')),
  ...(require('#/core/edition') as typeof import('#/core/edition')),
  ...(require('#/core/log/logFiles') as typeof import('#/core/log/logFiles')),
});

const { server, client } = clientAndServer(load);
let token: string;

// The token is stored both here and in the client, because tests compare the headers with it.
// Tests that need another login or tenant overwrite this state afterwards.
beforeEach(async () => {
  await server.reset();
  token = await server.login('zhanggong');
  client.storage.saveLoginToken(token, '9001');
  client.storage.saveLastTenant('101');
});
// Restores spies only. A function assigned directly to `requestSlots` must be removed by the test
// that assigned it.
afterEach(() => jest.restoreAllMocks());

/**
 * Throws if the server has received nothing, so that a request that was never sent does not show
 * up as a confusing comparison.
 */
const lastRequest = async () => {
  const request = (await server.requests()).at(-1);
  if (!request) throw new Error('nothing was sent');
  return request;
};

const path = '/basis/sysconfig/configs/global_page_watermark';

test('null values are removed from a reply, except in settings and lists of readings', async () => {
  const settings = { header: null };
  // Each member shows one rule: `reviewers` and `icon` lose their keys, the null beside records is
  // dropped, also in a nested list, the null among the numbers keeps its position, and `extData`
  // keeps its null as a setting.
  const body = {
    reviewers: null,
    children: [null, { icon: null, extData: settings }],
    readings: [3, null],
    nested: [[null, { id: 1 }]],
  };
  await server.fail(path, { status: 200, body });
  const reply = await client.requestJSON(path, { method: 'GET', forceFetch: true });
  // `toEqual` treats a key with the value undefined like a missing one, so the removal of the key
  // needs its own check.
  expect(Object.keys(reply?.data as object)).not.toContain('reviewers');
  expect(reply?.data).toEqual({ children: [{ extData: settings }], readings: [3, null], nested: [[{ id: 1 }]] });
  // A web module needs them, to count columns and to find the root.
  await server.fail(path, { status: 200, body });
  expect(await client.fetchNative(path)).toEqual({ data: body });
});

test('a web module can read with a body, which is not sent', async () => {
  // The outer `data` is the client's wrapper, and the inner object is what the server replied.
  expect(await client.fetchNative(path, { method: 'GET', body: '{}' })).toEqual({ data: { data: false } });
  expect(await lastRequest()).toMatchObject({ path, body: '' });
});

describe('headers', () => {
  const names = ['authorization', 'x-token-id', 'x-pelto-tenant', 'x-tenant-id', 'idempotency-key', 'content-type'];
  const sentHeaders = async () => {
    const { headers } = await lastRequest();
    // A header that was not sent becomes undefined, which `toEqual` ignores. A header with a value
    // that the case does not expect still fails the test.
    return Object.fromEntries(names.map((name) => [name, headers[name]]));
  };
  const json = { 'content-type': 'application/json;charset=utf-8' };
  // A function, because the table of cases is built before `beforeEach` has obtained a token.
  const byToken = () => ({ ...json, authorization: `Bearer ${token}`, 'x-token-id': token });
  const byTenant = { 'x-pelto-tenant': '101', 'x-tenant-id': '101' };

  const cases: { name: string; options?: OuterOptions; prepare?: () => void; expected: () => object }[] = [
    { name: 'a login in a tenant', expected: () => ({ ...byToken(), ...byTenant }) },
    {
      name: 'without x-token',
      options: { needXToken: false },
      // Without x-token the header `x-tenant-id` is missing too, while the other tenant header
      // stays.
      expected: () => ({ ...json, authorization: `Bearer ${token}`, 'x-pelto-tenant': '101' }),
    },
    {
      name: 'without authorization',
      options: { needAuthorization: false },
      // Leaving out the authorization affects no tenant header, unlike the case above.
      expected: () => ({ ...json, 'x-token-id': token, ...byTenant }),
    },
    {
      name: 'the platform level',
      options: { headers: { 'X-PELTO-TENANT': '0' } },
      // The caller's header wins over the chosen tenant although it is written in capitals.
      // `x-tenant-id` still names tenant 101.
      expected: () => ({ ...byToken(), ...byTenant, 'x-pelto-tenant': '0' }),
    },
    { name: 'no tenant chosen', prepare: () => client.storage.saveLastTenant('0'), expected: byToken },
    {
      name: 'a cookie session',
      // This token marks a session held by a cookie, so neither of the token headers may be sent.
      prepare: () => client.storage.saveLoginToken('cookie_token', '9001'),
      expected: () => ({ ...json, ...byTenant }),
    },
    { name: 'nobody logged in', prepare: () => client.storage.saveLoginToken(''), expected: () => json },
    { name: 'options sent as given', options: { keepOptions: true }, expected: () => ({}) },
    {
      name: 'a submitted form',
      options: { idempotencyKey: 'form-1' },
      expected: () => ({ ...byToken(), ...byTenant, 'idempotency-key': 'form-1' }),
    },
    {
      name: 'another type of body',
      options: { method: 'POST', body: 'a', headers: { 'content-type': 'text/plain' } },
      // A POST without a key of its own is given one. Its value cannot be predicted, so only its
      // type is compared.
      expected: () => ({
        ...byToken(),
        ...byTenant,
        'content-type': 'text/plain',
        'idempotency-key': expect.any(String),
      }),
    },
  ];

  test.each(cases)('$name', async ({ options, prepare, expected }) => {
    prepare?.();
    // The outcome of the request does not matter here, only the headers that reached the server.
    // The options of a case come last and can replace the method.
    await client.requestJSON(path, { method: 'GET', silent: true, ...options }).catch(() => undefined);
    expect(await sentHeaders()).toEqual(expected());
  });

  test('the login is not sent to other hosts', async () => {
    // The third argument replaces the client's own server. Neither the token nor the tenant may
    // reach another host.
    await client.requestJSON(path, { method: 'GET', silent: true }, server.webUrl).catch(() => undefined);
    expect(await sentHeaders()).toEqual(json);
  });
});

test.each(['../../../uaa/logout', '%2E%2e/x', '..;a/x', '5/..', '..\\x', '..%2fx', '..%5Cx', '5#', '.\t./x', '5%00'])(
  'an id that would change the path of a request fails before it is sent: %j',
  async (id) => {
    // With `forceFetch` no stored copy can answer, so the rejection comes from the check of the
    // path.
    const ask = { method: 'GET', forceFetch: true } as const;
    const before = (await server.requests()).length;
    // The error has the form of a refusal with status 400, although no server was asked.
    const isRefused = expect.objectContaining({ response: expect.objectContaining({ status: 400 }) });
    await expect(client.requestJSON(`/task/2001/tasks/${id}`, ask)).rejects.toEqual(isRefused);
    // Options that are sent as given skip the client's headers, but not the check of the path.
    const exactly: OuterOptions = { ...ask, keepOptions: true };
    await expect(client.requestSimple(`/task/2001/tasks/${id}`, exactly)).rejects.toEqual(isRefused);
    await expect(client.requestFile(`/task/2001/tasks/${id}`, ask, undefined, '/temp/x')).rejects.toEqual(isRefused);
    // The server's count is unchanged after all three ways of sending, so none of them let the
    // path through.
    expect(await server.requests()).toHaveLength(before);
  },
);

test.each(['GET', 'POST'] as const)('a %s download cancelled before it began sends nothing', async (method) => {
  const before = (await server.requests()).length;
  const file = `${client.folders.temp}/cancelled.json`;
  // The signal is already aborted when the download starts, so this covers the time before sending
  // and not a broken transfer.
  const options = { method, signal: AbortSignal.abort() };
  await expect(client.requestFile('/uaa/user', options, undefined, file)).rejects.toThrow();
  expect(await server.requests()).toHaveLength(before);
});

test('names, queries and paths on other servers may contain any characters', async () => {
  // Two dots inside a name, an encoded percent sign and dots in the query do not change the path,
  // so they must pass the check that refuses the ids above.
  await client.requestJSON('/h5/完成50%25.v1..2.html?back=/../x#', { method: 'GET' }).catch(() => undefined);
  expect((await lastRequest()).path).toContain('/h5/');
  // An encoded slash is accepted for another server, while `..%2fx` is refused on the client's
  // own.
  const elsewhere = client.requestJSON('/a%2Fb', { method: 'GET' }, server.webUrl);
  await elsewhere.catch(() => undefined);
  expect((await lastRequest()).path).toContain('/a%2Fb');
});

test.each([
  ['PUT', 'own', 'POST', 'PUT'],
  ['DELETE', 'own', 'POST', 'DELETE'],
  ['PATCH', 'own', 'PATCH', undefined],
  ['PUT', 'foreign', 'PUT', undefined],
] as const)('behind a gateway, %s to the %s server is sent as %s', (method, host, sent, override) => {
  // Both settings are on in each row, so the rows that keep their method do so because of the
  // method or the host.
  jest.spyOn(client.EditionConfig, 'sendPutAsPost').mockReturnValue(true);
  jest.spyOn(client.EditionConfig, 'sendDeleteAsPost').mockReturnValue(true);
  // The own address is put in capitals to show that the comparison of hosts ignores case.
  // Otherwise PUT would stay PUT, as in the foreign row.
  const base = host === 'own' ? client.serverUrl.toUpperCase() : 'http://other.example';
  const options = client.handleRequestMethod({ method }, '/quality/2001/x', base);
  expect([options.method, options.headers?.['X-HTTP-Method-Override']]).toEqual([sent, override]);
});

describe('an expired login', () => {
  let opened: jest.SpyInstance;
  beforeEach(async () => {
    // Keeps the login page from opening and counts the attempts. The token stays stored in the
    // client, while the server no longer accepts it.
    opened = jest.spyOn(client.storage, 'gotoLogin').mockImplementation();
    await server.expire('zhanggong');
  });

  test('opens the login page, and requests that are refused at the same time have no reply', async () => {
    // Clears the login as soon as the first refusal is handled. The second refusal then finds
    // nobody logged in, which also counts as the end of the own login, so it gives undefined
    // instead of an error.
    opened.mockImplementation(() => client.storage.saveLoginToken(''));
    const ask = () => client.requestJSON('/uaa/user', { method: 'GET' });
    expect(await Promise.all([ask(), ask()])).toEqual([undefined, undefined]);
    expect(opened).toHaveBeenCalled();
  });

  test('fails a download, and keeps the old file', async () => {
    const file = `${client.folders.temp}/user.json`;
    await client.writeFile(file, 'old');
    // Unlike `requestJSON`, a download has to reject even after the login page has opened, because
    // its caller would otherwise take the file for complete.
    await expect(client.requestFile('/uaa/user', { method: 'GET' }, undefined, file)).rejects.toMatchObject({
      needLogin: true,
    });
    expect(opened).toHaveBeenCalledTimes(1);
    // The new content appears only after a complete download, so a refusal leaves the earlier file
    // untouched.
    expect(await client.readFile(file)).toBe('old');
  });

  test('is left to the caller if the request is silent', async () => {
    const refused = client.requestJSON('/uaa/user', { method: 'GET', silent: true });
    // The login page is skipped and the original error is thrown again, so the caller can see
    // `needLogin` and decide.
    await expect(refused).rejects.toMatchObject({ needLogin: true, response: { status: 401 } });
    expect(opened).not.toHaveBeenCalled();
  });

  test('is not concluded from the response of another server', async () => {
    const file = `${client.folders.temp}/theirs.json`;
    // The error still says that a login is needed. What differs is that the client's login is not
    // ended by it.
    const needLogin = { needLogin: true, response: { status: 401 } };
    const download = client.requestFile('/uaa/user', { method: 'GET' }, server.webUrl, file);
    await expect(download).rejects.toMatchObject(needLogin);
    // The whole address is in the path, so the base is an empty string. Undefined would be
    // replaced by the client's default server.
    const plain = client.requestUrl(`${server.webUrl}/uaa/user`, { method: 'GET' }, '');
    await expect(plain).rejects.toMatchObject(needLogin);
    expect(opened).not.toHaveBeenCalled();
  });

  test.each<[string, () => OuterOptions]>([
    ['its own one', () => ({ headers: { authorization: `Bearer ${token}` } })],
    ['none', () => ({ keepOptions: true })],
    ['only the tenant', () => ({ needAuthorization: false, needXToken: false })],
  ])('of a web module, which sends %s, does not end that of the user', async (_, options) => {
    // Another user is logged in by now. The token that the module sends, or its lack of one,
    // differs from the present login, so the refusal says nothing about that login.
    client.storage.saveLoginToken(await server.login('lina'), '9002');
    await expect(client.fetchNative('/uaa/user', options())).rejects.toMatchObject({ needLogin: true });
    expect(opened).not.toHaveBeenCalled();
  });

  test('does not end a newer login', async () => {
    // The delay holds the refusal back until the second user's login is stored. It then belongs to
    // an earlier token and must not open the login page.
    await server.delay('/uaa/user', 100);
    const late = client.requestJSON('/uaa/user', { method: 'GET' });
    client.storage.saveLoginToken(await server.login('lina'), '9002');
    await expect(late).rejects.toThrow();
    expect(opened).not.toHaveBeenCalled();
  });
});

/** Does what pages do after a request. Returns what the user sees of it. */
const goOn = async () => {
  // Counts the navigation steps that get through. In the unseen case the calls below are still
  // made, but have no effect.
  const dispatch = jest.fn();
  const navigation = { dispatch, getState: () => undefined };
  Object.assign(client.storage, { screens: { SettingPage: () => null }, drawerView: null });
  client.storage.pushNext(navigation, 'SettingPage');
  client.storage.goBack(navigation);
  client.Toast.success('提交成功');
  client.ActionModal.alert('确定提交？');
  // Counted before the toast and the dialog are closed, so that the later count contains only the
  // tip.
  const shown = client.currentOverlays().length;
  client.Toast.hide();
  client.ActionModal.close();
  client.ActionModal.alertTip('单据已关闭');
  // It appears with a delay.
  await new Promise((done) => setTimeout(done, 150));
  const tips = client.currentOverlays().length;
  client.ActionModal.close();
  return { steps: dispatch.mock.calls.length, shown, tips };
};
/**
 * Two steps are `pushNext` and `goBack`, two overlays are the toast and the alert, and the single
 * tip comes after its delay.
 */
const seen = { steps: 2, shown: 2, tips: 1 };
const unseen = { steps: 0, shown: 0, tips: 0 };

test('if the login has expired, no page or message of the request appears above the login page', async () => {
  jest.spyOn(client.storage, 'gotoLogin').mockImplementation();
  await server.expire('zhanggong');
  // `goOn` is chained directly to the reply, as page code would be, because only work that follows
  // the request is silenced.
  expect(await client.requestJSON('/uaa/user').then(goOn)).toEqual(unseen);
  // The same actions work again afterwards, so the silence ends with the late work and does not
  // block the login page itself.
  expect(await goOn()).toEqual(seen);
});

describe('a request that is still open', () => {
  const change = (): OuterOptions => ({ method: 'PUT', body: '{}' });
  // Has another user id, which ends the requests of the user before. `newLogin` changes the token
  // but keeps the id 9001, so the same user counts as still present.
  const nextUser = () => client.storage.saveLoginToken('other', '9002');
  const logOut = () => client.storage.saveLoginToken('');
  const newLogin = () => client.storage.saveLoginToken('new', '9001');
  const nextTenant = () => client.storage.saveLastTenant('102');

  // The columns are the name, what happens while the request is open, its options, whether the
  // caller gets the reply, and what the user sees of the work that follows.
  test.each<[string, () => void, () => OuterOptions, boolean, object]>([
    ['ends if another user has logged in', nextUser, () => ({}), false, unseen],
    ['ends after a logout', logOut, () => ({}), false, unseen],
    ['is answered after a new login of the same user', newLogin, () => ({}), true, seen],
    ['is answered in another tenant of the same user', nextTenant, () => ({}), true, seen],
    ['is answered if it changes something, but the next user sees nothing of it', nextUser, change, true, unseen],
    ['is answered if it was sent for another login', nextUser, () => ({ headers: { authorization: 'a' } }), true, seen],
  ])('%s', async (_, meanwhile, options, isAnswered, steps) => {
    await server.fail(path, { status: 200, body: { id: 7 }, delay: 100 });
    const before = (await server.requests()).length;
    // Both outcomes run `goOn`, because a caller may show a message after a failure as well as
    // after a success.
    const late = client.requestJSON(path, options()).then(
      async (reply) => [reply?.data, await goOn()],
      async (error: unknown) => [error, await goOn()],
    );
    // Waits until the server has the request. A change of user before that would stop it from
    // being sent, which is the subject of the next table. `setImmediate` lets the network work
    // continue between the checks.
    while ((await server.requests()).length === before) await new Promise(setImmediate);
    meanwhile();
    // A read rejects with `LoginChanged`. A change returns its reply even to a user who has gone,
    // because its caller must learn that the server made it.
    expect(await late).toEqual([isAnswered ? { id: 7 } : expect.any(client.LoginChanged), steps]);
  });

  // The last column gives the headers with which the request must arrive. Undefined means that it
  // must not be sent at all.
  test.each<[string, () => void, () => OuterOptions, (() => object) | undefined]>([
    ['is not sent by the next user', nextUser, () => ({}), undefined],
    ['is not sent after a logout', logOut, () => ({}), undefined],
    ['is sent after a new login of the same user', newLogin, () => ({}), () => ({ authorization: 'Bearer new' })],
    ['is sent for the tenant in which it began', nextTenant, () => ({}), () => ({ 'x-pelto-tenant': '101' })],
    [
      'is sent with its own login',
      nextUser,
      () => ({ headers: { authorization: 'a' } }),
      () => ({ authorization: 'a' }),
    ],
  ])('and whose files are still being uploaded %s', async (_, meanwhile, options, headers) => {
    // An id known only to this device makes the client call `storeFiles` before sending, which
    // opens the gap that this test needs.
    const body = `{"objectId":"local-${'0'.repeat(32)}"}`;
    await server.fail(path, { status: 200, body: { id: 7 }, always: true });
    for (const request of [client.requestJSON, client.requestSimple]) {
      // Each pass changes the login or tenant, so both are set again before the second function is
      // tried.
      client.storage.saveLoginToken(token, '9001');
      client.storage.saveLastTenant('101');
      // The change happens inside the upload: after the request has noted its user and tenant, but
      // before its headers are built. That is why a new token is used, while the tenant stays 101.
      client.requestSlots.storeFiles = async () => {
        meanwhile();
        return '{"objectId":"ob-7"}';
      };
      const before = (await server.requests()).length;
      // The options of a row come last, so their own authorization header is kept. Such a request
      // belongs to no user and is sent in spite of the change.
      const ended = await request(path, { ...change(), body, ...options() }).catch((error: unknown) => error);
      const sent = (await server.requests()).slice(before);
      // Arrays must have the same length to match, so the empty list proves that nothing was sent.
      // Otherwise the body must contain the id returned by the upload.
      expect(sent).toMatchObject(headers ? [{ body: '{"objectId":"ob-7"}', headers: headers() }] : []);
      expect(ended instanceof client.LoginChanged).toBe(!headers);
    }
    // This slot was assigned and not spied on, so `restoreAllMocks` would leave it in place for
    // later tests.
    client.requestSlots.storeFiles = undefined;
  });

  test('is answered if it was sent before a login', async () => {
    logOut();
    await server.delay(path, 100);
    // The request notes at its start that nobody is logged in. It therefore belongs to no user,
    // and the login on the next line cannot end it.
    const early = client.requestJSON(path);
    client.storage.saveLoginToken(token, '9001');
    expect(await early).toEqual({ data: { data: false } });
  });
});

describe('refusals', () => {
  test.each([
    ['the message of the server', { message: '项目已归档' }, '项目已归档'],
    ['its error where there is no message', { error: 'invalid_grant' }, 'invalid_grant'],
    ['the own words where the server says nothing', {}, '提交失败'],
    ['and where it only names its status', { status: 500, error: 'Internal Server Error' }, '提交失败'],
    [
      'or says that it has nothing to say',
      { status: 500, error: 'Internal Server Error', message: 'No message available' },
      '提交失败',
    ],
  ])('show %s', async (_, body, shown) => {
    await server.fail(path, { status: 500, body });
    const error = await client.requestJSON(path, { method: 'GET' }).catch((reason: unknown) => reason);
    // The second argument is the fallback. It is used when the body is empty or only repeats the
    // standard words for its status, which would tell the user nothing.
    expect(client.serverMessage(error, '提交失败')).toBe(shown);
    expect(error).toMatchObject({ response: { status: 500 }, needLogin: false });
  });

  test('a broken connection is distinguished from a response', async () => {
    await server.loseReply(path);
    const error = await client.requestJSON(path, { method: 'GET' }).catch((reason: unknown) => reason);
    expect(error).toBeInstanceOf(client.RequestError);
    // A missing `response` is what tells a lost connection from a refusal. The change may have
    // reached the server all the same.
    expect(error).toMatchObject({ response: undefined, message: '网络连接失败，请稍后重试' });
  });
});

describe('a change', () => {
  const url = '/pmbasic/projects/2001/buildings/11/floors';
  // The given options come last, so a test can replace the method or the body, or remove the body
  // with undefined.
  const send = (options: RequestOptions = {}) => client.requestJSON(url, { method: 'POST', body: '{}', ...options });
  // Lists the keys in the order of sending. Other requests, such as logins, are filtered out by
  // their path.
  const keys = async () =>
    (await server.requests()).filter(({ path: to }) => to === url).map(({ headers }) => headers['idempotency-key']);

  test.each(['POST', 'PUT', 'PATCH', 'DELETE'] as const)(
    'by %s that is refused with status 200 has failed',
    async (method) => {
      // Both fields belong to an envelope and there is no data, so the body counts as a refusal
      // for a read as well as for a change.
      const body = { success: false, message: '标段已停用' };
      // Several requests follow, so the prepared reply has to stay in place after the first one.
      await server.fail(url, { status: 200, body, always: true });
      const failure = await send({ method }).catch((error: unknown) => error);
      expect(client.serverMessage(failure, '')).toBe('标段已停用');
      // Web modules check the reply themselves.
      expect(await client.fetchNative(url, { method, body: '{}' })).toEqual({ data: body });
      // Some lists are read with these methods.
      await expect(send({ method, kind: 'read' })).rejects.toThrow('标段已停用');
    },
  );

  test('whose reply was lost keeps its key when the user tries again', async () => {
    await server.loseReply(url);
    await expect(send()).rejects.toThrow('网络连接失败');
    // A 502 does not show whether the change was made behind the gateway, so the next attempt with
    // the same body has to reuse the key.
    await server.fail(url, { status: 502, body: 'Bad Gateway' });
    await expect(send()).rejects.toThrow('请求失败 502');
    await send({ body: '{"name":"9层"}' }).catch(() => undefined);
    await send().catch(() => undefined);
    await send().catch(() => undefined);
    // The third request has another body and gets its own key without using up the first one. The
    // fourth repeats the first body and key and is answered, so the fifth is a new change.
    const [first, again, other, last, next] = await keys();
    expect([again, last]).toEqual([first, first]);
    // Three different keys for five requests: one shared by the first, second and fourth, one for
    // the other body, and one for the repetition after the answer.
    expect(new Set([first, other, next]).size).toBe(3);
  });

  test('with `oneAtATime` keeps its key even if its data differ', async () => {
    // Only the position differs between attempts. Without `oneAtATime` another body would mean
    // another key, and a repeated attempt could count twice.
    const clockIn = (latitude: number) => send({ body: JSON.stringify({ latitude }), oneAtATime: true });
    await server.loseReply(url);
    await expect(clockIn(31)).rejects.toThrow('网络连接失败');
    await clockIn(32).catch(() => undefined);
    await clockIn(32).catch(() => undefined);
    const [first, again, next] = (await keys()).slice(-3);
    // The second attempt takes over the key of the lost one although 31 became 32. Once it is
    // answered, the same data get a new key.
    expect([again === first, next === first]).toEqual([true, false]);
  });

  test('that deletes succeeds if the record is gone after a lost reply', async () => {
    // Undefined overrides the default body of `send`, so the deletion is sent without one.
    const remove = () => send({ method: 'DELETE', body: undefined });
    await server.loseReply(url);
    await expect(remove()).rejects.toThrow('网络连接失败');
    const gone = { status: 404, body: { message: '楼层不存在' } };
    await server.fail(url, gone);
    // The first attempt may have deleted the record before its reply was lost, so a 404 now
    // confirms the result.
    expect(await remove()).toEqual({ data: undefined });
    await server.fail(url, gone);
    // The lost attempt has been settled by the call before. The same 404 now means that the record
    // did not exist, and the user has to see that.
    await expect(remove()).rejects.toThrow('楼层不存在');
  });
});

describe('without network', () => {
  const setOnline = async (online: boolean) => {
    // `configurable` allows the property to be defined again when the test goes back online.
    Object.defineProperty(navigator, 'onLine', { value: online, configurable: true });
    dispatchEvent(new Event(online ? 'online' : 'offline'));
    // Gives listeners of the event a turn of the timer queue before the test goes on.
    await new Promise((resolve) => setTimeout(resolve));
  };
  beforeEach(() => setOnline(false));
  // The connection state is not a spy, so it has to be set back for the tests that follow.
  afterEach(() => setOnline(true));

  test('a request fails without being sent, unless it is for a device nearby', async () => {
    // Shows that a missing network is not mistaken for an expired login.
    const opened = jest.spyOn(client.storage, 'gotoLogin').mockImplementation();
    const before = (await server.requests()).length;
    await expect(client.requestJSON(path, { method: 'GET' })).rejects.toThrow('暂无网络，请稍后重试');
    expect(await server.requests()).toHaveLength(before);
    expect(opened).not.toHaveBeenCalled();
    // A nearby device can be reached without internet, so `isIot` skips the check. The test server
    // itself stays reachable and answers.
    expect(await client.requestJSON(path, { method: 'GET', isIot: true })).toEqual({ data: { data: false } });
  });

  test('the offline copy is returned, unless the request needs the server', async () => {
    // By default this slot finds no copy. With one, the missing network no longer leads to an
    // error for reads.
    jest.spyOn(client.requestSlots, 'requestJSON').mockResolvedValue({ data: ['一标段'] });
    expect(await client.requestJSON(path, { method: 'GET' })).toEqual({ data: ['一标段'] });
    // Many libraries of web modules write the method like this.
    expect(await client.fetchNative(path, { method: 'get' as 'GET' })).toEqual({ data: ['一标段'] });
    // `forceFetch` demands fresh data, and a POST may change something, so neither may be answered
    // from a copy.
    const others: RequestOptions[] = [{ method: 'GET', forceFetch: true }, { method: 'POST' }];
    for (const options of others) await expect(client.requestJSON(path, options)).rejects.toThrow('暂无网络');
    // Pictures are requested this way.
    await server.loseReply(path, { always: true });
    // `requestSimple` does not check the connection first, so it reaches the server and falls back
    // to the copy only because the reply is lost. `json` returns the stored data without the
    // `data` wrapper.
    expect(await (await client.requestSimple(path, { method: 'GET' }))?.json()).toEqual(['一标段']);
  });
});

test('personal data in a refused request are not logged', async () => {
  const number = '000000199001010011';
  // The server repeats the number in its reply, so it could reach a log through the body as well
  // as through the address.
  await server.fail('/uaa/user', { status: 400, body: { rejectedValue: number } });
  const error = await client
    .requestJSON(`/uaa/user?identification=${number}`, { method: 'GET' })
    .catch((reason: unknown) => reason);
  expect(error).toMatchObject({ body: expect.stringContaining(number) });
  // The error keeps the body for its callers, but both ways of turning it into text must leave it
  // out. The depth of 9 also exposes nested members.
  expect(inspect(error, { depth: 9 }) + client.toJson(error)).not.toContain(number);
});

test('passwords and tokens are not logged', async () => {
  // Collects what is written at three levels and keeps it out of the test output.
  const written = (['log', 'warn', 'error'] as const).map((level) => jest.spyOn(console, level).mockImplementation());
  jest.spyOn(client.storage, 'gotoLogin').mockImplementation();
  const login = '/uaa/oauth/token?username=emhhbmc%3D&password=c2VjcmV0&grant_type=password';
  await client.requestJSON(login, { method: 'POST', kind: 'read' });
  await server.login('zhanggong');
  // Uses the same text as the password above, so one check covers both names in the query.
  await client.requestJSON('/uaa/user?secret=c2VjcmV0', { method: 'GET' });
  const text = JSON.stringify(written.flatMap(({ mock }) => mock.calls));
  // Proves that the requests were logged at all. Without this, an empty log would pass the two
  // checks that follow.
  expect(text).toContain('/uaa/oauth/token');
  expect(text).not.toContain('c2VjcmV0');
  expect(text).not.toContain(token);
});
