/*
 * Checks which usage events reach a local server for each action of the client. The functions
 * under test return before their requests are done, so the tests act first and then poll the
 * server's record of requests through `sent`. Before each test the server and the storage are
 * reset, and a login, tenant and project are put in place.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/edition') as typeof import('#/core/edition')),
  ...(require('#/core/env') as typeof import('#/core/env')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('./index') as typeof import('./index')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
  // Without this setting `localEventsIO` sends nothing, and tests that expect an event would wait
  // in vain.
  jest.replaceProperty(client.BASE_CONFIG, 'BASE_LOCAL_IO_URL', 'on');
});
afterEach(() => jest.restoreAllMocks());

/** Waits until the server has received `least` usage events, because the client does not wait for them. */
const sent = async (least: number) => {
  let events: Awaited<ReturnType<typeof server.requests>>;
  // The pause comes before the first look, so `sent(0)` also gives unwanted events 50 ms to
  // arrive. If too few arrive, the loop goes on until the test times out.
  do {
    await new Promise((resolve) => setTimeout(resolve, 50));
    events = (await server.requests()).filter(({ path }) => path.startsWith('/io/'));
  } while (events.length < least);
  return events.map(({ path, body }) => {
    const { projectId, event } = JSON.parse(body);
    // An event gives its name and a keep-alive its project, so `/io/events` becomes `['events',
    // name]`. A session request has neither and gives undefined.
    return [path.split('/').at(-1), event ?? projectId];
  });
};

const keepAlive = ['keepAlive', undefined];

test.each<[string, () => void, unknown[]]>([
  ['a project', () => client.eventsAppUseProject({ projectId: '2001' }), [['keepAlive', 2001]]],
  ['the enterprise level as project', () => client.eventsAppUseProject({ projectId: 'MOBILE' }), []],
  ['no project', () => client.eventsAppUseProject({ projectId: 0 }), []],
  ['a logout in a project', () => client.eventsAppLogout({ projectId: 2001 }), [keepAlive, ['keepAlive', 2001]]],
  ['a logout on the enterprise level', () => client.eventsAppLogout({ projectId: 'enterprise' }), [keepAlive]],
  ['a logout before any choice', () => client.eventsAppLogout({ projectId: '0' }), []],
  ['an opened module', () => client.eventsIOProject({ name: '质量检查' }), [['events', '点击-项目级-质量检查']]],
])('%s', async (_, act, expected) => {
  act();
  // Requests that start together may arrive in either order. Sorting compares the rows as text,
  // which puts a keep-alive without a project before the one with 2001.
  expect((await sent(expected.length)).sort()).toEqual(expected);
});

test('the accepted privacy policy is reported once after a login', async () => {
  jest.spyOn(client.EditionConfig, 'privateEvent').mockReturnValue(true);
  const props = { username: 'zhanggong', name: '张工', plat: 'MOBILE_SYSTEM', platType: 'web' } as const;
  client.loginIo({ username: 'zhanggong', props });
  // The keep-alive follows the session because it is sent only after the session's id has arrived.
  expect(await sent(2)).toEqual([['sessions', undefined], keepAlive]);
  // The first call sends a keep-alive and the login event, the second only a keep-alive. With the
  // two earlier requests that makes five.
  client.eventsAppUseProjectAll();
  client.eventsAppUseProjectAll();
  expect((await sent(5)).filter(([path]) => path === 'events')).toEqual([['events', '登录，已勾选隐私政策']]);
});

test('the user stays logged in if the server refuses usage events', async () => {
  const ended = jest.spyOn(client.storage, 'loginExpired').mockReturnValue();
  for (const path of ['/io/sessions', '/io/events', '/io/activities/users/keepAlive'])
    await server.fail(path, { status: 401, body: {}, always: true });
  const props = { username: 'zhanggong', name: '张工', plat: 'MOBILE_SYSTEM', platType: 'web' } as const;
  client.loginIo({ username: 'zhanggong', props });
  client.eventsAppUseProjectAll();
  client.eventsIOProject({ name: '质量检查' });
  // One session, one keep-alive and one event. The refused session has no id, so it causes no
  // further keep-alive.
  await sent(3);
  // The server records a request before the client has handled the reply, so a logout could still
  // follow.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(ended).not.toHaveBeenCalled();
});

test('no usage events are sent while a project is in offline mode', async () => {
  client.setOfflineModal(true);
  client.eventsAppLogout({ projectId: 2001 });
  client.eventsIOEnterprise({ name: 'a' });
  client.eventsIOLogin();
  expect(await sent(0)).toEqual([]);
});
