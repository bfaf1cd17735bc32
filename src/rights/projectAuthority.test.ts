/*
 * Checks how rights on projects and partners are loaded from a local test server and then narrowed
 * by the edition and the network. The usual path is to set the server's reply, load the rights
 * into the client's shared storage and read them back through the `has…` functions. The hook
 * before each test resets both sides and stores a login and a tenant.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/edition') as typeof import('#/core/edition')),
  ...(require('./projectAuthority') as typeof import('./projectAuthority')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  jest.spyOn(client.EditionConfig, 'hasProjectModule').mockReturnValue(true);
});
afterEach(() => jest.restoreAllMocks());

const path = '/admin/auths/authTargetRights/:code';
const grant = (...actionRights: string[]) => server.fail(path, { status: 200, body: { actionRights } });
/**
 * Resolves with the success flag. `loadProjectAuthority` calls back last, after it has stored the
 * rights, so `may()` can be read at once.
 */
const loadRights = () =>
  new Promise<boolean>((resolve) => {
    client.loadProjectAuthority(resolve);
  });
const may = () => [
  client.hasProjectsBrowseAllRight(),
  client.hasProjectsModifyAllRight(),
  client.hasProjectsDeleteAllRight(),
];

test('the rights on projects depend on the server, the edition and the network', async () => {
  await grant('BrowseAll', 'ModifyAll', 'DeleteAll');
  expect(await loadRights()).toBe(true);
  expect(may()).toEqual([true, true, true]);
  client.storage.setOfflineState(false);
  // Only the right to modify asks `reachesServer()`; browsing and deleting do not.
  expect(may()).toEqual([true, false, true]);
  jest.spyOn(client.EditionConfig, 'hasProjectModule').mockReturnValue(false);
  expect(may()).toEqual([true, false, false]);
  // Still without a network: missing rights are replaced by BrowseAll, so loading counts as
  // successful.
  expect(await loadRights()).toBe(true);
  expect(may()).toEqual([true, false, false]);
});

test('after a failure there are no rights on projects, but those on partners stay as they were', async () => {
  await grant('ModifyAll');
  await loadRights();
  await grant('ModifyAll');
  await client.loadPartnerAuthority('101');
  await server.fail(path, { always: true });
  // `loadProjectAuthority` clears its rights before it asks, whereas `loadPartnerAuthority`
  // replaces its own only after the request has succeeded.
  expect(await loadRights()).toBe(false);
  expect(await client.loadPartnerAuthority('101')).toBeUndefined();
  expect([...may(), client.hasPartnerModifyAllRight()]).toEqual([false, false, false, true]);
});

test.each([
  ['known', 0],
  ['still being loaded', 500],
])('rights on partners that are %s when their user logs out are not those of the next one', async (_, delay) => {
  await server.delay(path, delay);
  const loading = client.loadPartnerAuthority('101');
  if (!delay) await loading;
  // Waits until the request has reached the server, so that in the delayed case the user changes
  // while the reply is outstanding.
  while (!(await server.requests()).some((request) => request.path.startsWith('/admin/auths/authTargetRights')))
    await new Promise((done) => setTimeout(done, 20));
  client.storage.saveLoginToken('next', '9042');
  await loading;
  expect(client.storage.partnerRights).toBeUndefined();
});

test('without a tenant, the waiting page is told that loading has failed', async () => {
  const answer = jest.fn();
  await client.loadProjectAuthority(answer, '');
  expect(answer).toHaveBeenCalledWith(false);
  expect(may()).toEqual([false, false, false]);
});
