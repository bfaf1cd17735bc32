/*
 * Runs the version loaders against a local server, to check that falling back to the stored list
 * leaves a newer latest version in place. The order matters: the list is fetched first so that the
 * device has a copy, then release 777 is learnt, and then the connection state changes.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside a function, so they load when `clientAndServer` calls it. Their
 * exports share one object, where a later module wins over an equal name.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/services/bimFiles') as typeof import('#/services/bimFiles')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('./stages') as typeof import('./stages')),
});

const { server, client } = clientAndServer(load);

const base = '/construct-model/drawing';

test('without a network, an earlier list of versions does not make an outdated drawing the latest', async () => {
  const { storage } = client;
  Object.assign(client.requestSlots, client.offlineAnswers);
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  const listed = await client.fetchVersion(base);
  // A version is released, which the device learns from another page.
  await server.fail(`${base}/:projectId/docs/versions/lastReleased`, { status: 200, body: { versionId: '777' } });
  await client.fetchLastReleasedVersion(base);
  storage.setOfflineState(false);
  expect(await client.fetchVersion(base)).toEqual(listed);
  expect(storage.getLatestVersionId('2001', base)).toBe('777');
});
