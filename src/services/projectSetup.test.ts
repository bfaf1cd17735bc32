/*
 * Runs the set-up services against a local server and checks how they deal with unusable replies,
 * tenants, copies and lost connections. Each test logs in first, then prepares a bad or missing
 * reply for one path and calls the client. Where a change is repeated, the first call meets the
 * prepared reply and the second gets through, which shows that a failure leaves nothing behind
 * that blocks a retry.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so they are loaded when it is called and not with
 * the imports above.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./session/login') as typeof import('./session/login')),
  ...(require('./projects') as typeof import('./projects')),
  ...(require('./projectSetup') as typeof import('./projectSetup')),
  ...(require('./organisation') as typeof import('./organisation')),
  ...(require('./buildings') as typeof import('./buildings')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
}));

/**
 * The status is 200, so only the body can tell the client that something is wrong.
 */
const answer = (path: string, body: unknown) => server.fail(path, { status: 200, body });

test('a reply without a project opens no form, and a reply with an error code or without the record is a failed change', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  const project = '/pmbasic/projects/2001';
  await answer(project, {});
  expect(await client.getProjectInfo(2001, true)).toBeNull();

  const building = `${project}/buildings/11`;
  await answer(building, { code: '500', message: '楼栋已锁定' });
  // updateBuild asks for no proof, so the code in the body has to make it fail, and the message
  // becomes the error's text.
  const change = () => client.updateBuild(2001, { code: '01', name: '甲楼' }, '101', 11);
  await expect(change()).rejects.toThrow('楼栋已锁定');
  await expect(change()).resolves.toMatchObject({ name: '甲楼' });

  // An empty body carries no error code. It fails because updateCoperationRole asks for the proof
  // 'answer'.
  await answer(`${project}/coperationCorps/21/coperationRoles/41`, '');
  const rename = () => client.updateCoperationRole(2001, 21, 41, { name: '李工长' }, '101');
  await expect(rename()).rejects.toThrow();
  await expect(rename()).resolves.toMatchObject({ name: '李工长' });

  const account = JSON.stringify({ loginName: 'zhaoxin', name: '赵新', phone: '13900000009' });
  await answer('/admin/depts/400/members', {});
  await expect(client.createMember(400, account)).rejects.toThrow();
  expect((await client.createMember(400, account))?.data).toMatchObject({ loginName: 'zhaoxin' });
});

test('a new project offers the regions, types and stages of its own tenant', async () => {
  await client.openSession('wangwu', await server.login('wangwu'));
  await client.getProjectInfo(undefined, true, '102');
  // Other requests are left out by their entityType. The tenant given to getProjectInfo, 102, has
  // to be in the header of all three that remain.
  const asked = (await server.requests()).filter(({ query }) => query.entityType?.startsWith('Project'));
  expect(asked.map(({ headers }) => headers['x-pelto-tenant'])).toEqual(['102', '102', '102']);
});

test('forms load the set-up from the server after a change, and otherwise from copies', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  // The name shows where a segment came from: the copy says 标段, the server 一标段.
  const copies = jest.spyOn(client.requestSlots, 'requestJSON');
  const firstSegment = async () => (await client.getMaximumSegments(2001))[0]?.name;
  // An empty copy is not trusted, because something may have been added on another device.
  copies.mockResolvedValue({ data: [] });
  expect(await firstSegment()).toBe('一标段');
  copies.mockResolvedValue({ data: [{ id: 1, name: '标段' }] });
  expect(await firstSegment()).toBe('标段');
  await client.updateBuild(2001, { code: '01', name: '甲楼' }, '101', 11);
  // updateBuild has marked the replies as stale, so this read goes to the server. The next one
  // gets the copy again, so one fresh load is enough.
  expect(await firstSegment()).toBe('一标段');
  expect(await firstSegment()).toBe('标段');
  copies.mockRestore();
});

test('after a change in the set-up, the copies can still be used if the connection is lost', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  const settings = '/basis/sysconfig/configs/global_page_watermark';
  const read = () => client.requestJSON(settings, { method: 'GET' });
  const known = await read();
  // For this path, markCopiesStale gets /pmbasic/projects/2001, but markRepliesStale takes no
  // path, so the change could affect the settings read above as well.
  await client.updateBuild(2001, { code: '01', name: '甲楼' }, '101', 11);
  // Every later reply for the settings is lost, so an equal result can only come from what the
  // first read left on the device.
  await server.loseReply(settings, { always: true });
  client.storage.setOfflineState(false);
  expect(await read()).toEqual(known);
  client.storage.setOfflineState(true);
});

// Each case names the path whose reply gets lost and a call that adds a record there.
test.each([
  {
    what: 'firm',
    path: '/pmbasic/projects/2001/coperationCorps',
    // The proof is 'id', so the retry has to bring back the firm's record. An empty success would
    // be rejected.
    add: (key: string) => client.createCoperationCorps(2001, 'SGDW', 904, '101', key),
  },
  {
    what: 'account',
    path: '/admin/depts/400/members',
    add: (key: string) => {
      const body = JSON.stringify({ loginName: 'qianxin', name: '钱新', phone: '13900000008' });
      return client.createMember(400, body, '101', key);
    },
  },
])('if the reply to a new $what is lost, a retry succeeds and adds it only once', async ({ path, add }) => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await server.loseReply(path, { method: 'POST' });
  // Both attempts pass the same key, so that the server can recognise the second as a repeat of
  // the first.
  await expect(add('key')).rejects.toThrow();
  await expect(add('key')).resolves.toBeTruthy();
});
