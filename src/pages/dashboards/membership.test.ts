/*
 * Checks which departments and site sections are found for a signed-in user, by running the real
 * session, login, tenant and membership modules against a local server. The tests begin with a
 * reset server and cleared storage, sign in, and then let single paths fail or answer late to see
 * what the lookups still return.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./membership') as typeof import('./membership')),
}));

const enter = async (username: string) => {
  await client.loginUser(username, 'demo1234');
  await client.changeTenantAndProject('104', '2301', true);
};

beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await server.reset();
  client.storage.resetStorageData();
});

// The second user is in no department, so the lookup answers with the placeholder id -111111
// instead of an empty list.
test.each([
  ['zhoumin', ['501'], [3201]],
  ['heqiang', [-111111], []],
])('%s belongs to departments %j and builds sections %j', async (username, departments, segments) => {
  await enter(username);
  expect(await client.getOwnDepartmentIds()).toEqual(departments);
  expect(await client.getOwnSegmentIds(2301)).toEqual(segments);
});

test("if the departments can't be reloaded, the known ones are kept; the first failure is reported", async () => {
  await enter('zhoumin');
  await server.fail('/admin/depts/all');
  // Nothing is stored yet that could replace the reply, so the error reaches the caller.
  await expect(client.getOwnDepartmentIds()).rejects.toThrow();
  await client.getOwnDepartmentIds();
  // Each department now falls back to its stored members, which keeps 501 among the user's own.
  await server.fail('/admin/depts/memberslist', { always: true });
  expect(await client.getOwnDepartmentIds(true)).toEqual(['501']);
  await server.fail('/admin/depts/all');
  expect(await client.getOwnDepartmentIds(true)).toEqual(['501']);
});

test("departments are shared by all projects of a tenant, and a late reply doesn't reach another tenant", async () => {
  await enter('zhoumin');
  await client.getOwnDepartmentIds();
  client.storage.saveProject('2302', '');
  expect(client.storage.getDepartments()).toBeDefined();
  await server.delay('/admin/depts/all', 200);
  const asked = client.getOwnDepartmentIds(true);
  client.storage.saveLastTenant('101');
  // The tenant is part of the key for running requests, so this call doesn't join the one above.
  const askedElsewhere = client.getOwnDepartmentIds(true).catch(() => undefined);
  await asked;
  expect(client.storage.getDepartments()).toBeUndefined();
  await askedElsewhere;
  // One first load and one reload for each of the two tenants make three.
  expect((await server.requests()).filter(({ path }) => path === '/admin/depts/all')).toHaveLength(3);
});

test("if the members of one firm can't be loaded, the sections of the other firms are still found", async () => {
  await enter('zhoumin');
  await server.fail('/pmbasic/projects/2301/coperationCorps/905/coperationRoles');
  expect(await client.getOwnSegmentIds(2301)).toEqual([3201]);
});
