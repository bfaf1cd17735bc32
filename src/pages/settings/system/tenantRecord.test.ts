/*
 * Tests that `replaceRecord` sends nothing unless the server's record is known to be the one the
 * user has seen. The client talks to a local server, whose list of requests shows whether anything
 * was written.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('./tenantRecord') as typeof import('./tenantRecord')),
}));

const path = '/construction-basic/tenantConfig';
const own = { commonConfig: { title: 'own' } };
/**
 * Counts the writes of all clients, including the colleague's.
 */
const writes = async () =>
  (await server.requests()).filter((request) => request.path === path && request.method === 'POST');

beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject(2001, '');
});

test('settings that are read for one tenant are not stored for the next one', async () => {
  const { replaceRecord, readRecord, storage } = client;
  const seen = await readRecord();
  // Not awaited, so that the tenant changes while the record is still being read again. The check
  // after that read then rejects.
  const replaced = replaceRecord(seen, own);
  storage.saveLastTenant('102');
  await expect(replaced).rejects.toThrow();
  expect(await writes()).toEqual([]);
});

test('settings that a colleague has changed are not replaced, even if they cannot be read at that moment', async () => {
  const { offlineAnswers, readRecord, replaceRecord, requestSlots } = client;
  Object.assign(requestSlots, offlineAnswers);
  const seen = await readRecord();
  const name = 'Tellan_Mobile_Custom_Config';
  // The reply may be stored only after `readRecord` has resolved. The test needs this copy, as it
  // equals `seen` and would pass the comparison if it were used.
  while (!(await offlineAnswers.requestJSON(`${path}?name=${name}`, { method: 'GET' })))
    await new Promise((resolve) => setTimeout(resolve, 5));
  const colleague = await server.as('zhanggong');
  await colleague(path, { method: 'POST', body: { name, value: '{"commonConfig":{"title":"new"}}' } });

  // With its reply lost, the next read cannot show the colleague's change, and must fail rather
  // than fall back on the stored copy.
  await server.loseReply(path, { method: 'GET' });
  await expect(replaceRecord(seen, own)).rejects.toThrow();
  // The single write is the colleague's own.
  expect(await writes()).toHaveLength(1);
  await replaceRecord(await readRecord(), own);
  expect(await readRecord()).toEqual(own);
});
