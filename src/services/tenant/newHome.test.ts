/*
 * Checks that loadHomeMenu answers from the device first, and reports a menu from the server only
 * if it differs from the kept one.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('./index') as typeof import('./index')),
  ...(require('./newHome') as typeof import('./newHome')),
});

const { server, client } = clientAndServer(load);

test('the stored menu is returned at once, and then the changes from the server', async () => {
  await client.loginUser('lina', 'demo1234');
  await client.changeTenantAndProject('102', null, true);
  // Opens the home page once. The pause of 300 ms lets the renewal in the background finish, so
  // that its callback is counted.
  const open = async () => {
    const changes: string[][] = [];
    const names = ({ menu }: Awaited<ReturnType<typeof client.loadHomeMenu>>) => menu.map(({ name }) => name ?? '');
    const kept = names(await client.loadHomeMenu((fresh) => changes.push(names(fresh))));
    await new Promise((done) => setTimeout(done, 300));
    return { kept, changes };
  };
  const { kept, changes } = await open();
  expect([kept.length > 5, changes]).toEqual([true, []]);

  // A reply without content removes no app.
  await server.fail('/uaa/auths/availableModules', { status: 200, body: {} });
  expect(await open()).toEqual({ kept, changes: [] });
  await server.fail('/app/modules/queryByCodes', { status: 200, body: [] });
  expect(await open()).toEqual({ kept, changes: [] });

  const menu = [{ id: '1', name: '看板', type: 'DashboardHomeScreen', visible: true }];
  // The fault must hold for two openings. The first returns the old menu and reports the new one.
  // The second finds the new text stored, so nothing has changed.
  await server.fail('/app/portals/menus/byPortalType', { status: 200, body: menu, always: true });
  expect(await open()).toEqual({ kept, changes: [['看板']] });
  expect(await open()).toEqual({ kept: ['看板'], changes: [] });
});
