/*
 * Checks that a late answer to one user's request does not change the counts of the user who logs
 * in meanwhile. It runs the client's own modules against a local test server.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/constants') as typeof import('#/core/constants')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./readAll') as typeof import('./readAll')),
}));

test('messages that one user has read stay unread for the next one', async () => {
  const { storage, openSession, changeTenantAndProject, readAll, MESSAGE_TYPE_NOTIFICATION } = client;
  await openSession('zhanggong', await server.login('zhanggong'));
  await changeTenantAndProject('101', '2001', true);
  const path = '/message/messages/allRead';
  // The delay leaves time to change the user while the request is open.
  await server.delay(path, 500);
  const reading = readAll('2001', MESSAGE_TYPE_NOTIFICATION);
  // Waits until the request has reached the server. Otherwise the login could change before the
  // request was sent, and the test would check another case.
  while ((await server.requests()).at(-1)?.path !== path) await new Promise((done) => setTimeout(done, 20));
  storage.saveLoginToken('next', '9042');
  storage.saveMessageNumberInfo({ noticeCount: 3 });
  await reading;
  // Still the 3 saved for the second user.
  expect(storage.getMessageNumberInfo().noticeCount).toBe(3);
  client.Toast.hide();
});
