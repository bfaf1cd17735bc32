/*
 * Checks which name of a project wins when the client and the server differ. A local rename
 * outlasts a reload, until the stored replies are marked stale and the list is loaded again.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/transport/responseCache') as typeof import('#/transport/responseCache')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./reloadHome') as typeof import('./reloadHome')),
}));

test('a project keeps its new name if the stored list of organisations has the earlier one', async () => {
  const { storage, openSession, changeTenantAndProject, reloadHome, updateProjectName, markRepliesStale } = client;
  await openSession('zhangjian', await server.login('zhangjian'));
  await changeTenantAndProject('101', '2001', true);
  const ask = await server.as('zhanggong');
  const project = (await ask('/pmbasic/projects/2001')).json<object>();
  // A second user renames the project on the server, so the client's stored list still has the
  // earlier name.
  await ask('/pmbasic/projects/2001', { method: 'PUT', body: { ...project, name: '滨江花园东区' } });
  const reload = () => new Promise((done) => reloadHome('2001', done));

  storage.renameProject('2001', '滨江花园东区');
  await reload();
  expect(storage.loadChosenProjectName()).toBe('滨江花园东区');

  // With a different local name, the last expectation can only be met by the name in the server's
  // list.
  storage.renameProject('2001', '滨江花园一期');
  markRepliesStale();
  await reload();
  updateProjectName('2001');
  expect(storage.loadChosenProjectName()).toBe('滨江花园东区');
});
