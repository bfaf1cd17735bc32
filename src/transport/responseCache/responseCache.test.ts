/*
 * Tests the reply cache through `requestJSON`, with a local server and real storage modules. A
 * test fills the cache with a first request, then makes the server answer differently, so the
 * value received tells whether it came from the cache or the server. Tests share the server, but
 * before each one the browser storage is emptied, the server is reset and a new token is fetched.
 * Nothing is cached until `enter` has set the user and tenant.
 */
import { emptyBrowserStorage } from '#/platform/testing/browserStorage';
import { startServerForClient } from '../testing/localServer';

/** Simulates a restart of the client: memory is lost, the disk is kept. */
const start = () => {
  // Must precede the `require` calls: they then load new module instances, with an empty `memory`
  // map and no stale marks.
  jest.resetModules();
  const { storage } = require('#/core/session') as typeof import('#/core/session');
  return {
    ...(require('../request') as typeof import('../request')),
    ...(require('./index') as typeof import('./index')),
    storage,
    enter: (token: string, accountId: string) => {
      storage.saveLoginToken(token, accountId);
      storage.saveLastTenant('101');
      storage.saveProject(2001, '滨江花园一期');
    },
  };
};

let server: Awaited<ReturnType<typeof startServerForClient>>;
let token: string;

beforeAll(async () => {
  server = await startServerForClient();
});
afterAll(() => server.close());
beforeEach(async () => {
  emptyBrowserStorage();
  await server.reset();
  token = await server.login('zhanggong');
});

/**
 * Both paths match an entry in `rules.ts`, the first for GET and the second only for POST. Other
 * paths would bypass the cache.
 */
const path = '/basis/sysconfig/configs/global_page_watermark';
const modules = '/app/modules/queryByCodes';
const get = { method: 'GET' } as const;

const asked = async (wanted: string) => (await server.requests()).filter((request) => request.path === wanted).length;

/**
 * Polls every 5 ms without a limit of its own; a condition that never holds ends in Jest's
 * timeout.
 */
const until = async (condition: () => Promise<boolean>) => {
  while (!(await condition())) await new Promise((resolve) => setTimeout(resolve, 5));
};

test('returns a cached reply after a restart, and replaces it by a fresh one', async () => {
  const before = start();
  before.enter(token, '9001');
  expect(await before.requestJSON(path, get)).toEqual({ data: { data: false } });
  await before.AppDatabaseManager.close();

  const after = start();
  after.enter(token, '9001');
  await server.fail(path, { status: 200, body: { data: true } });
  expect(await after.requestJSON(path, get)).toEqual({ data: { data: false } });
  // The first start sent one request. The second one shows that the cached reply was also
  // refreshed in the background.
  await until(async () => (await asked(path)) === 2);
  await until(async () => JSON.stringify(await after.requestJSON(path, get)) === '{"data":{"data":true}}');
  // The changed reply was used for one request, so the server says false again, while the cache
  // would still say true.
  expect(await after.requestJSON(path, { ...get, forceFetch: true })).toEqual({ data: { data: false } });
});

// `isCached` compares the method strictly with 'GET', so neither undefined nor 'get' matches a
// rule.
test.each([undefined, 'get' as 'GET'])(
  'a web module that writes %s in place of GET gets a fresh reply',
  async (method) => {
    const client = start();
    client.enter(token, '9001');
    await client.requestJSON(path, get);
    await server.fail(path, { status: 200, body: { data: true } });
    expect(await client.requestJSON(path, { method, asSent: true })).toEqual({ data: { data: true } });
  },
);

// The tenant is part of the key, so the replies for 102 and 101 are separate entries. With a
// shared one, the last request would return true.
test('a reply for another tenant is not returned for the current one, however the header is written', async () => {
  const client = start();
  client.enter(token, '9001');
  await server.fail(path, { status: 200, body: { data: true } });
  await client.requestJSON(path, { ...get, headers: { 'x-pelto-tenant': '102' } });
  expect(await client.requestJSON(path, get)).toEqual({ data: { data: false } });
});

test('a refresh by the user asks the server, and offline the cached reply is returned', async () => {
  const client = start();
  client.enter(token, '9001');
  const ask = () => client.requestJSON(path, get);
  await ask();
  await server.fail(path, { status: 200, body: { data: true } });
  client.markRepliesStale(path);
  // False means offline here. `lookUp` skips a stale entry only while the server can be reached,
  // so the old reply is still returned.
  client.storage.setOfflineState(false);
  expect(await ask()).toEqual({ data: { data: false } });
  client.storage.setOfflineState(true);
  expect(await ask()).toEqual({ data: { data: true } });
  // The server would say false by now, so true proves that the fresh reply was cached and is no
  // longer stale.
  expect(await ask()).toEqual({ data: { data: true } });
});

test('a reply that was requested before a change is outdated, even if it arrives afterwards', async () => {
  const client = start();
  client.enter(token, '9001');
  await server.delay(path, 100);
  const early = client.requestJSON(path, get);
  // Waits until the server has received the request, so that the mark falls between sending and
  // answer.
  await until(async () => (await asked(path)) === 1);
  client.markRepliesStale(path);
  await early;
  await server.fail(path, { status: 200, body: { data: true } });
  expect(await client.requestJSON(path, get)).toEqual({ data: { data: true } });
});

test('a reply without content is repeated only as long as the server cannot be asked', async () => {
  const client = start();
  client.enter(token, '9001');
  const ask = () => client.requestJSON(path, get);
  await server.fail(path, { status: 200, body: null });
  expect(await ask()).toEqual({ data: undefined });
  client.storage.setOfflineState(false);
  // `JSON.stringify` drops undefined properties and `toEqual` ignores them, so a cached `{}`
  // passes as well.
  expect(await ask()).toEqual({ data: undefined });
  // An earlier reply that the device keeps for work offline says more.
  client.requestSlots.requestJSON = async () => ({ data: { data: true } });
  expect(await ask()).toEqual({ data: { data: true } });
  client.storage.setOfflineState(true);
  expect(await ask()).toEqual({ data: { data: false } });
});

test('a user never receives the replies of another one, not even late ones', async () => {
  const client = start();
  client.enter(token, '9001');
  await client.requestJSON(path, get);
  await server.delay(path, 100);
  // Still on its way when the user changes. `store` builds the key from the user at the time of
  // arrival, so a late reply that got there would be filed under 9003.
  const late = client.requestJSON(path, { ...get, forceFetch: true });

  client.enter(await server.login('ligong'), '9003');
  await late.catch(() => undefined);
  await server.fail(path, { status: 500 });
  // The error can only surface if nothing is cached for 9003.
  await expect(client.requestJSON(path, get)).rejects.toMatchObject({ response: { status: 500 } });
});

test('the body of a POST is part of the key', async () => {
  const client = start();
  client.enter(token, '9001');
  const ask = (...codes: string[]) => client.requestJSON(modules, { method: 'POST', body: JSON.stringify(codes) });
  const [quality, none] = [await ask('Tellan_Integration_Quality_Manage_For_Mobile'), await ask()];
  expect(quality).not.toEqual(none);
  // From here on every request for this path fails, so equal replies must come from the cache. The
  // bodies, a list with one code and `[]`, have different hashes in their keys.
  await server.fail(modules, { always: true });
  expect(await ask('Tellan_Integration_Quality_Manage_For_Mobile')).toEqual(quality);
  expect(await ask()).toEqual(none);
});

// The cache holds JSON text and parses it for each lookup, so the deletion affects only this
// caller's object.
test('a caller that modifies its reply does not affect others', async () => {
  const client = start();
  client.enter(token, '9001');
  await client.requestJSON(path, get);
  const reply = await client.requestJSON<{ data?: boolean }>(path, get);
  delete reply?.data.data;
  expect(await client.requestJSON(path, get)).toEqual({ data: { data: false } });
});

test('requests still work if the browser blocks the database', async () => {
  const client = start();
  client.enter(token, '9001');
  // The table functions call `init` as a property of this object, so the replacement makes
  // reading, saving and clearing fail alike.
  jest.spyOn(client.AppDatabaseManager, 'init').mockRejectedValue(new Error('refused'));
  expect(await client.requestJSON(path, get)).toEqual({ data: { data: false } });
  await expect(client.clearCacheAll()).resolves.toBeUndefined();
});
