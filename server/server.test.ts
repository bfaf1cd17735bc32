/** @jest-environment node */
import { spawn } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { type Call, call, startTestServer } from './testHelpers';

/**
 * The build lies one level inside the temporary folder, so `outside.txt` is a real file just above
 * the served folder. A path that climbed out of the build would return its text, which the tests
 * of such paths look for.
 */
const folder = mkdtempSync(join(tmpdir(), 'server-'));
const build = join(folder, 'web');
const script = '/app-0123456789abcdef0123456789abcdef.js';
let server: Awaited<ReturnType<typeof startTestServer>>;

beforeAll(async () => {
  mkdirSync(build);
  writeFileSync(
    join(build, 'index.html'),
    `<!DOCTYPE html><html><head><script src="${script}"></script></head></html>`,
  );
  writeFileSync(join(build, script), 'const text = "long enough";\n'.repeat(100));
  writeFileSync(join(build, '.stamp'), 'secret');
  writeFileSync(join(folder, 'outside.txt'), 'secret');
  server = await startTestServer(build);
});

afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

// All tests share one server. The reset also ends sessions, so each test has to log in again. It
// runs before the nested `beforeEach` of the project tests, so the project made there survives
// until its test.
beforeEach(() => server.reset());
// Returns `Date.now` to the real clock. The server runs in this process, so a clock left fixed
// would reach the following tests too.
afterEach(() => jest.restoreAllMocks());

describe('login', () => {
  test('five wrong passwords lock the account for 90 seconds, even for the right password', async () => {
    for (let attempt = 1; attempt < 5; attempt++) {
      await expect(server.login('ligong', 'wrong')).rejects.toThrow('401 {"message":"USER_PASSWORD_ERROR"}');
    }
    await expect(server.login('ligong', 'wrong')).rejects.toThrow('401 {"message":"USER_LOCKED_90000"}');
    // Any number is accepted here, while the fifth attempt had to report exactly 90000. The login
    // of another account then shows that the lock belongs to one account.
    await expect(server.login('ligong')).rejects.toThrow(/USER_LOCKED_\d+/);
    await server.login('zhangjian');

    // A new spy still calls the real function, so the argument is the true time plus 90,001, one
    // millisecond past the lock. From then on the clock stands still.
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 90_001);
    await server.login('ligong');
  });

  test('a code works once, and only for the phone to which it was sent', async () => {
    const login = async (mobile: string) => {
      const query = `mobile=${mobile}&captchaCode=123456&grant_type=sms`;
      return (await call(`${server.phoneUrl}/uaa/oauth/token?${query}`, { method: 'POST' })).status;
    };
    await call(`${server.phoneUrl}/uaa/user/sms/code?mobile=13800000041&type=login`);
    // The elements are awaited from left to right, so the order matters: the attempt with the
    // wrong phone must not use up the code, the next one uses it, and the last finds it gone.
    expect([await login('13800000031'), await login('13800000041'), await login('13800000041')]).toEqual([
      401, 200, 401,
    ]);
  });

  test.each(['/uaa/logout', 'expiry'])('after %s the token opens nothing', async (end) => {
    const ligong = await server.as('ligong');
    expect((await ligong('/uaa/user')).json()).toMatchObject({
      accountInfo: { userTenants: [{ id: '41', tenantId: '101', tenantName: '示例建设集团' }] },
    });
    // The value in the title is also the path to request, except for `expiry`, which ends the
    // sessions on the server while the client keeps its token.
    if (end === 'expiry') await server.expire('ligong');
    else await ligong(end);
    expect((await ligong('/uaa/user')).status).toBe(401);
  });

  test('a new password replaces the old one', async () => {
    const ligong = await server.as('ligong');
    const change = async (oldPassword: string) =>
      (await ligong('/uaa/user/password', { method: 'PUT', body: { oldPassword, newPassword: 'next-12345' } })).status;
    expect([await change('guessed'), await change('demo1234')]).toEqual([400, 200]);
    await expect(server.login('ligong')).rejects.toThrow('USER_PASSWORD_ERROR');
    await server.login('ligong', 'next-12345');
  });
});

// Each row holds a title, a path, the request and the expected status. Headers in a row win over
// those that `as` adds, so an empty Authorization removes the login and another tenant id replaces
// the default 101.
test.each<[string, string, Call, number]>([
  ['a request without a login', '/uaa/user', { headers: { Authorization: '' } }, 401],
  ['a tenant to which the user does not belong', '/app/portals', { headers: { 'X-PELTO-TENANT': '102' } }, 403],
  ['a project of another tenant', '/pmbasic/projects/2101/buildings', {}, 403],
  ['the menu of such a project', '/app/portals/menus/byPortalType?portalType=PROJECT&instanceId=2101', {}, 403],
  ['the modules of such a project', '/uaa/auths/availableModules?deptId=2101', {}, 403],
  ['a change without the right', '/pmbasic/projects/2001/buildings/11/floors', { method: 'POST', body: {} }, 403],
  ['a form without a required field', '/backend/feedbacks', { method: 'POST', body: { name: '李工' } }, 400],
  ['a body that is not JSON', '/backend/feedbacks', { method: 'POST', body: '{' }, 400],
  ['an unknown path', '/nothing/here', {}, 404],
])('refuses %s with a message', async (_what, path, wanted, status) => {
  const ligong = await server.as('ligong');
  const answer = await ligong(path, wanted);
  // The body is spread into the compared object, so an unexpected field in a refusal fails the
  // test, as does an empty message.
  expect({ status: answer.status, ...answer.json<object>() }).toEqual({ status, message: expect.stringMatching(/./) });
});

test.each([
  ['buildings', ''],
  ['segments', ''],
  ['coperationCorps', '/list'],
])('%s of a project cannot be removed through the address of another project', async (kind, list) => {
  const [owner, other] = [await server.as('zhanggong'), await server.as('chenxi', '103')];
  const shown = async () => (await owner(`/pmbasic/projects/2001/${kind}${list}`)).json<{ id: number }[]>();
  const before = await shown();
  const ids = before.map(({ id }) => id).join();
  await other(`/pmbasic/projects/2201/${kind}?ids=${ids}`, { method: 'DELETE' });
  // Without this check, an empty list would equal itself and the test would pass without having
  // tried to remove anything.
  expect(ids).not.toBe('');
  expect(await shown()).toEqual(before);
});

test('users of other tenants have no access to a meeting', async () => {
  const lina = await server.as('lina', '102');
  for (const path of ['r1/members', 'r1/signals?after=0', 'user/getToken?roomId=r1']) {
    expect((await lina(`/lum-ora/meeting/${path}`)).status).toBe(403);
  }
});

test.each([
  ['zhanggong', '101', '2001'],
  ['lina', '102', '2101'],
  ['chenxi', '103', '2201'],
])('every menu entry of %s has its parent and an available module', async (user, tenant, project) => {
  interface Entry {
    id: string;
    parentId: string;
    children: string[];
    moduleCode?: string;
  }
  const ask = await server.as(user, tenant);
  const path = `/app/portals/menus/byPortalType?portalType=PROJECT&portalPlatform=MOBILE&instanceId=${project}`;
  const menu = (await ask(path)).json<Entry[]>();
  const held = (await ask(`/uaa/auths/availableModules?deptId=${project}`)).json<{ moduleCodes: string[] }>();
  const records = await ask('/app/modules/queryByCodes', { method: 'POST', body: held.moduleCodes });
  const codes = records.json<{ code: string }[]>().map((one) => one.code);

  const ids = menu.map((one) => one.id);
  expect(new Set(ids).size).toBe(ids.length);
  // The offending entries are compared with an empty list, so a failure prints them. Entries with
  // an empty `parentId` have no parent to look up, and those without a `moduleCode` need no
  // module.
  expect(menu.filter((one) => one.parentId && !ids.includes(one.parentId))).toEqual([]);
  expect(menu.filter((one) => one.moduleCode && !codes.includes(one.moduleCode))).toEqual([]);
});

test.each([
  ['zhanggong', '101', '2001'],
  ['lina', '102', '2101'],
  ['chenxi', '103', '2201'],
  ['zhoumin', '104', '2301'],
])('%s finds a firm that can rectify problems', async (account, tenantId, projectId) => {
  const ask = await server.as(account, tenantId);
  const firms = (await ask(`/pmbasic/projects/${projectId}/supporters?deptTypeEnums=SGDW`)).json<{ id: number }[]>();
  expect(firms.length).toBeGreaterThan(0);
});

describe('a new project', () => {
  const quality = 'Tellan_Integration_Quality_Manage_For_Mobile';
  const post = (body: object) => ({ method: 'POST', body });
  let chenxi: Awaited<ReturnType<typeof server.as>>;
  let root: string;

  // Each test gets its own project, because the reset before it has removed the previous one.
  // `root` is that project's id, used in paths and as `deptId`.
  beforeEach(async () => {
    chenxi = await server.as('chenxi', '103');
    const form = { code: 'P2', name: '二期', projectName: '云杉里', projectTypeCode: 'ZZ', regionCode: '310000' };
    const made = await chenxi('/pmbasic/projects', post({ ...form, parentDeptId: '20' }));
    root = made.json<{ id: string }>().id;
  });

  test.each([
    ['JLDW', '工程师', { Quality_Risk: ['ModifySelf'] }],
    ['SGDW', '项目经理', { Quality_Rectification: ['ModifyGrant'] }],
    ['NBDW', '工程师', { Quality_Check: ['BrowseAll', 'ModifySelf', 'DeleteSelf'] }],
  ])('a member of a firm of type %s has its rights until the membership is deactivated', async (unit, title, held) => {
    const firms = `/pmbasic/projects/${root}/coperationCorps`;
    const firm = (await chenxi(firms, post({ coperationAuthEnum: unit, coperationId: 922 }))).json<{ id: number }>();
    const roles = `${firms}/${firm.id}/coperationRoles`;
    const form = { name: '钱建国', phone: '13900000002', loginName: 'qianjianguo', title };
    const { id } = (await chenxi(roles, post(form))).json<{ id: number }>();

    const qian = await server.as('qianjianguo', '103');
    const rights = (await qian(`/uaa/auths/moduleAuthTargets/${quality}?deptId=${root}`)).json<
      { authTargetCode: string; actionRights: string[] }[]
    >();
    // Turns the list into an object keyed by target, such as `{ Quality_Risk: ['ModifySelf'] }`.
    // Other targets may be present, but the rights of each expected one must match in number and
    // order.
    expect(Object.fromEntries(rights.map((one) => [one.authTargetCode, one.actionRights]))).toMatchObject(held);

    const known = async () =>
      (await qian('/pmbasic/projects/available'))
        .json<{ content: { name: string }[] }>()
        .content.map(({ name }) => name);
    expect(await known()).toEqual(['二期']);
    await chenxi(`${roles}/${id}`, { method: 'PUT', body: { active: false } });
    // The token from before the deactivation is still in use, so the membership has to count at
    // the time of the request, not at the login.
    expect((await qian(`/pmbasic/projects/${root}`)).status).toBe(403);
    expect(await known()).toEqual([]);
  });

  test('rejects new people with the login name of another person', async () => {
    const firms = `/pmbasic/projects/${root}/coperationCorps`;
    const firm = await chenxi(firms, post({ coperationAuthEnum: 'SGDW', coperationId: 922 }));
    const roles = `${firms}/${firm.json<{ id: number }>().id}/coperationRoles`;
    const form = { loginName: 'chenxi', title: '工程师' };
    expect((await chenxi(roles, post({ ...form, name: '马强', phone: '13900000003' }))).status).toBe(400);
    expect((await chenxi(roles, post({ ...form, name: '陈曦', phone: '13800003003' }))).status).toBe(200);
  });

  test('has stores for documents, drawings and models', async () => {
    for (const base of ['/doc', '/construct-model/drawing', '/construct-model/model']) {
      expect((await chenxi(`${base}/${root}/docs/versions/lastReleased`)).status).toBe(200);
    }
  });
});

describe('uploads', () => {
  const bytes = '<script>alert(1)</script>';

  // An upload takes two requests: the first announces name, length and digest and returns a code,
  // the second sends the bytes with that code. An undefined digest is left out of the JSON.
  // `bytes.length` counts characters, which equals the number of bytes because the text is ASCII.
  async function upload(digest?: string) {
    const ligong = await server.as('ligong');
    const form = { name: '现场.html', length: bytes.length, digest };
    const code = (await ligong('/kelvo/attachment/operationCode', { method: 'POST', body: form })).json<{
      data: string;
    }>();
    return {
      ligong,
      stored: await ligong(`/pfo/v1/upload?operationCode=${code.data}`, { method: 'POST', body: bytes }),
    };
  }

  test('a file is returned as it was sent, and cannot run as a page', async () => {
    const { ligong, stored } = await upload();
    const record = stored.json<{ objectId: string }>();
    expect(record).toMatchObject({ name: '现场.html', extension: 'html', length: bytes.length });
    const address = await ligong(`/kelvo/attachment/attachment/url?objectId=${record.objectId}`);
    const url = address.json<{ data: string }>().data;
    // No login headers are sent, so the address itself must grant access. Below, the same address
    // without its query has to fail.
    const file = await call(url);
    expect(file.body.toString()).toBe(bytes);
    expect(file.headers['content-security-policy']).toMatch(/^sandbox; default-src 'none'/);
    expect((await call(url.replace(/\?.*/, ''))).status).toBe(404);

    // The page that shows the file cannot run its scripts either, not even in a new tab.
    const viewing = `/kelvo/attachment/attachment/viewingUrl?objectId=${record.objectId}`;
    const viewer = await call((await ligong(viewing, { method: 'POST', body: {} })).json<{ data: string }>().data);
    const policy = viewer.headers['content-security-policy'];
    // The semicolon ends the list of allowances, so an added one such as `allow-same-origin` fails
    // the test. The viewer needs scripts of its own, so the next check looks at where they may
    // come from.
    expect(policy).toMatch(/^sandbox allow-scripts allow-popups allow-popups-to-escape-sandbox; /);
    expect(policy).toMatch(/; script-src \S+\/viewers\/ blob:/);
  });

  test('a damaged file is refused', async () => {
    expect((await upload('0'.repeat(32))).stored.status).toBe(400);
  });
});

describe('test control', () => {
  const floors = '/pmbasic/projects/2001/buildings/11/floors';

  test('a form whose reply was lost creates one record, even if it is corrected before it is sent again', async () => {
    const zhanggong = await server.as('zhanggong');
    // Each submission carries the same key, which marks it as a repetition of one form even when
    // the name differs.
    const submit = (name: string) =>
      zhanggong(floors, { method: 'POST', body: { name }, headers: { 'Idempotency-Key': 'form-1' } });
    const list = async () => (await zhanggong(floors)).json<{ id: number; name: string }[]>();
    const before = (await list()).length;

    // Limited to POST, so the lists read from the same path with GET are unaffected. With n
    // records before, there must be n + 1 after the lost reply and the repetition, and still n + 1
    // after the correction.
    await server.loseReply(floors, { method: 'POST' });
    await expect(submit('屋面')).rejects.toThrow();
    const repeated = (await submit('屋面')).json<{ id: number }>();
    expect(await list()).toHaveLength(before + 1);
    await submit('屋面层');
    expect(await list()).toHaveLength(before + 1);
    expect((await list()).at(-1)).toMatchObject({ id: repeated.id, name: '屋面层' });
  });

  test('a fault affects only the given request and user, and only once', async () => {
    const [ligong, wangjian] = [await server.as('ligong'), await server.as('wangjian')];
    const status = async (ask: typeof ligong, path: string) => (await ask(path)).status;
    const project = '/pmbasic/projects/2001';
    await server.fail('/pmbasic/projects/:id', { status: 503, username: 'ligong' });
    // The other user's request comes first and must not use up the fault, hence 200; the next one
    // gets 503, and with the fault spent, the third gets 200.
    expect([await status(wangjian, project), await status(ligong, project), await status(ligong, project)]).toEqual([
      200, 503, 200,
    ]);

    await server.fail('/app/portals', { always: true });
    expect([await status(ligong, '/app/portals'), await status(ligong, '/app/portals')]).toEqual([500, 500]);
    await server.clearFaults();
    expect(await status(ligong, '/app/portals')).toBe(200);
  });

  test('tests can read the received requests with their headers', async () => {
    const ligong = await server.as('ligong');
    await ligong('/app/portals', { headers: { 'app-version': '5.1.2' } });
    expect((await server.requests()).at(-1)).toMatchObject({
      path: '/app/portals',
      headers: { 'x-pelto-tenant': '101', 'app-version': '5.1.2' },
    });
  });
});

describe('the client', () => {
  test.each([
    '/../outside.txt',
    '/%2e%2e/outside.txt',
    '/..%2foutside.txt',
    '/%2e%2e%2foutside.txt',
    '/.stamp',
    '/%zz',
  ])('returns no file for %s', async (path) => {
    // `call` cuts the path out of the text instead of taking it from the parsed URL, which would
    // resolve `/../` and `/%2e%2e/` before sending. The server thus gets each path exactly as
    // written.
    const answer = await call(server.phoneUrl + path);
    expect(answer.status).toBe(404);
    expect(answer.body.toString()).not.toContain('secret');
  });

  test.each([
    ['phoneUrl', false],
    ['webUrl', true],
  ] as const)('%s answers any page load with the start page, told first which client it is', async (address, web) => {
    const page = await call(`${server[address]}/some/page`, { headers: { Accept: 'text/html' } });
    // `[^<]*` keeps the match within one script element, and the app's script has to follow it, so
    // the record exists when the app runs.
    expect(page.body.toString()).toMatch(new RegExp(`<script>[^<]*clientRecord=.*"web":${web}.*${script}`));
  });

  test('scripts are compressed and cached permanently', async () => {
    const answer = await call(server.phoneUrl + script, { headers: { 'Accept-Encoding': 'gzip, br' } });
    expect(answer.headers).toMatchObject({
      'content-encoding': 'br',
      'cache-control': expect.stringContaining('immutable'),
    });
    expect(brotliDecompressSync(answer.body).toString()).toContain('long enough');
  });

  test('only pages of the same machine may send requests from another port', async () => {
    const allowed = async (origin: string) =>
      (await call(server.phoneUrl, { headers: { Origin: origin } })).headers['access-control-allow-origin'];
    expect(await allowed('http://localhost:8082')).toBe('http://localhost:8082');
    expect(await allowed('http://elsewhere.example')).toBeUndefined();
  });
});

test('if a port is in use, the server exits with one sentence that names the setting', async () => {
  // The running test server already holds this port, so the new process cannot take it. Port 0 for
  // the other setting lets the system choose a free one, which leaves `WEB_PORT` as the cause of
  // the conflict.
  const { port } = new URL(server.webUrl);
  const env = { ...process.env, PORT: '0', WEB_PORT: port, HOST: '127.0.0.1' };
  // Both paths are relative, so the tests have to run from the folder that contains `node_modules`
  // and `server`.
  const child = spawn(join('node_modules', '.bin', 'tsx'), ['server/index.ts'], { env });
  let output = '';
  // Both streams go into one text, so an extra line on either, such as a stack trace, fails the
  // comparison.
  for (const stream of [child.stdout, child.stderr]) {
    stream.on('data', (part) => {
      output += part;
    });
  }
  // `close` comes after both streams have ended, whereas `exit` could come before the last output.
  const code = await new Promise((done) => child.on('close', done));
  expect({ code, output }).toEqual({ code: 1, output: `Port ${port} is in use; choose another one with WEB_PORT=…\n` });
});
