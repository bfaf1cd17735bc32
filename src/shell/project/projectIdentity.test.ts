/*
 * Checks which replies of the server may change the stored SGDW role: a lost one, faulty ones and
 * a late one. The second test opens no session itself, so it works with the user and project from
 * the first.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./projectIdentity') as typeof import('./projectIdentity')),
}));

test("the user's role in a project is loaded as soon as the server responds again", async () => {
  const { storage } = client;
  await client.openSession('ligong', await server.login('ligong'));
  await client.changeTenantAndProject('101', '2001', true);
  await server.loseReply('/pmbasic/projects/:projectId/coperationCorps');
  await client.downloadIdentityInfo();
  expect(storage.isSGDW()).toBe(false);
  client.emit('mainRefresh');
  // The event returns nothing to wait for, so this looks up to 50 times, 20 ms apart, for about a
  // second.
  for (let tries = 0; tries < 50 && !storage.isSGDW(); tries++) await new Promise((done) => setTimeout(done, 20));
  expect(storage.isSGDW()).toBe(true);
});

test.each([
  ['a gateway without a server behind it', { status: 502, body: '<html>' }],
  ['a reply without firms', { status: 200, body: {} }],
])('%s takes no role away', async (_, fault) => {
  await client.downloadIdentityInfo();
  // Neither fault reaches storeRoles: the 502 carries no message of the server, and the empty body
  // has no data.
  await server.fail('/pmbasic/projects/:projectId/coperationCorps', fault);
  await client.downloadIdentityInfo();
  expect(client.storage.isSGDW()).toBe(true);
  // Otherwise the client would go on asking.
  await client.downloadIdentityInfo();
});

test('a late reply does not give the role of one user to the next one', async () => {
  await server.delay('/pmbasic/projects/:projectId/coperationCorps', 300);
  // Not awaited, so that the user changes while the request is under way. Its reply must then fail
  // the isPresent() check.
  const late = client.downloadIdentityInfo();
  await client.openSession('zhangjian', await server.login('zhangjian'));
  await client.changeTenantAndProject('101', '2001', true);
  await late;
  expect(client.storage.isSGDW()).toBe(false);
});
