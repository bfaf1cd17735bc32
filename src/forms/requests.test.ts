/*
 * Checks through a local server that the user's list of units drops a firm once their role in it
 * is made inactive, while their department stays listed.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./requests') as typeof import('./requests')),
}));

test('a firm that the user has left is no longer one of the units for which they inspect', async () => {
  client.storage.saveLoginToken(await server.login('zhangjian'), '9031');
  client.storage.saveLastTenant('101');
  client.storage.saveTenant('31');
  client.storage.saveProject(2001, '');
  // Loads the units anew on each call, so the second expectation sees what the PUT changed.
  const names = async () => (await client.loadUnits()).map(({ name }) => name);

  const manager = await server.as('zhanggong');
  const roles = '/pmbasic/projects/2001/coperationCorps/22/coperationRoles';
  await manager(roles, { method: 'POST', body: { userId: 31 } });
  expect(await names()).toEqual(['业主工程部', '监理公司']);
  await manager(`${roles}/31`, { method: 'PUT', body: { active: false } });
  expect(await names()).toEqual(['业主工程部']);
});
