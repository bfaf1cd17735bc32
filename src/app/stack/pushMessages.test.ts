/*
 * Runs receivePush against a local server and checks when a message is kept for later, when it
 * changes the tenant or project, and when it logs another user in. No stack is rendered here, so
 * messages that are ready to open go to the `park` callback, where the tests can see them. Each
 * test starts with an empty session and logs in by itself.
 */
import type { PushMessage } from '#/services/push';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so they load when it is called and not together
 * with the imports above.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/rights/messages/visitProject') as typeof import('#/rights/messages/visitProject')),
  ...(require('#/services/push') as typeof import('#/services/push')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal')),
  ...(require('#/widgets/overlay/stack') as typeof import('#/widgets/overlay/stack')),
  ...(require('./pushMessages') as typeof import('./pushMessages')),
}));

beforeEach(() => {
  // Some tests replace methods of `storage` and ActionModal, and these would otherwise stay
  // replaced in the next test.
  jest.restoreAllMocks();
  client.storage.resetStorageData();
});

// A name counts only at the start or after '&', so 'barcode=1' has no code. An empty value stays
// an empty text, unlike a missing one, which gives null. In the second row %u5F20 becomes 张 and
// %20 a space.
test.each([
  ['code=abc&x=1', 'abc'],
  ['x=1&code=%u5F20%20a', '张 a'],
  ['barcode=1', null],
  ['code=', ''],
  [undefined, null],
])('the code in %s is %s', (query, code) => {
  expect(client.findParameter(query, 'code')).toBe(code);
});

const message = (deptId: string): PushMessage => ({ messageType: 'NOTIFICATION', deptId });

test.each([
  ['opens afterwards', 'ligong', 1],
  ['does not open for the next user', 'zhangjian', 0],
])('a notification that is tapped before the login %s', async (_, next, count) => {
  const { loginUser, PushNotification, receivePush, storage } = client;
  await loginUser('ligong', 'demo1234');
  storage.logout();
  // Nobody is logged in, so receivePush keeps the message with testPushMessage and does not call
  // the callback.
  await receivePush(message('2001'), '101', () => undefined);
  await loginUser(next, 'demo1234');
  const heard = jest.fn();
  PushNotification.addListener(heard);
  // Delivers a kept message to the listeners. The count is 1 if the same user has logged in again,
  // and 0 for another one.
  PushNotification.firePushMessage();
  expect(heard).toHaveBeenCalledTimes(count);
  PushNotification.removeListener(heard);
});

test.each([
  ['older', 'zhanggong', '101', '2001', '2002'],
  ['newer', 'lina', '102', '2101', '2102'],
])(
  '%s home page: a second notification about a visited project does not make it the current one',
  async (_, name, tenantId, own, visited) => {
    const { storage, visitProject, receivePush } = client;
    await client.openSession(name, await server.login(name));
    await client.changeTenantAndProject(tenantId, own, true);
    // Returning true tells visitProject that the page has opened, so the visited project remains
    // the current one.
    await visitProject(null, visited, async (navigation) => {
      navigation?.dispatch({ type: 'PUSH' });
      return true;
    });
    expect(storage.loadProject()).toBe(visited);
    const park = jest.fn();
    // The message names the project that is already current. The visit, recorded in
    // `storage.tempConfig`, still makes it count as another project, so receivePush skips
    // goToPlace and the user's own project stays saved.
    await receivePush(message(visited), tenantId, park);
    expect(park).toHaveBeenCalledWith({ data: message(visited), tenantId });
    // The home page ends the visit.
    storage.resetTempProjectInfo();
    expect(storage.loadProject()).toBe(own);
  },
);

test('newer home page: a notification about a project does not move the user from the enterprise level', async () => {
  const { storage, receivePush } = client;
  await client.openSession('lina', await server.login('lina'));
  // Null instead of a project puts the user on the enterprise level.
  await client.changeTenantAndProject('102', null, true);
  const park = jest.fn();
  await receivePush(message('2101'), '102', park);
  expect(park).toHaveBeenCalledWith({ data: message('2101'), tenantId: '102' });
  expect(storage.loadProject()).toBe(storage.enterprise);
});

test('a notification of another tenant blocks the page until that tenant is open', async () => {
  const { storage, receivePush, currentOverlays } = client;
  await client.openSession('wangwu', await server.login('wangwu'));
  await client.changeTenantAndProject('101', '2001', true);
  const shown: number[] = [];
  // Notes how many overlays are open, first when the tenant is saved during the change and then
  // when the message is parked. The result 1, 0 shows that the page is blocked during the change
  // and free again afterwards.
  const note = () => shown.push(currentOverlays().length);
  jest.spyOn(storage, 'saveLastTenant').mockImplementation(note);
  await receivePush(message('2101'), '102', note);
  expect(shown).toEqual([1, 0]);
});

test('a message that logs another user in blocks the page of the first one, also after the question', async () => {
  const { storage, receivePush, currentOverlays, ActionModal } = client;
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  const ask = jest.spyOn(ActionModal, 'alertConfirmNormal');
  // Answers the question at once by pressing the confirm button.
  ask.mockImplementation((_title, _text, _cancel, confirm) => confirm?.onPress?.());
  // Slows this reply down, so that there is time to look at the overlays between the change of
  // user and the end of the sign-on.
  await server.delay('/app/portals', 500);
  const openUrl = `https://own/?code=${await server.login('zhangjian')}`;
  const late = receivePush({ messageType: 'wakeApp', openUrl } as PushMessage, '101', () => undefined);
  // Waits until the session no longer belongs to user 9001. `late` is not awaited before this,
  // because the block can be seen only while it runs.
  while (storage.getUserId() === '9001') await new Promise((done) => setTimeout(done, 20));
  expect(currentOverlays()).toHaveLength(1);
  await late;
  expect([ask.mock.calls.length, currentOverlays()]).toEqual([1, []]);
});
