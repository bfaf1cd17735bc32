/*
 * Tests the page for a new password against a local server with real sessions. Each test logs in,
 * prepares the storage, calls submit and then looks at the requests, the storage or the toasts.
 * The main concern is a device with several users, where a late reply or an old project must not
 * affect the next one.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the callback and reach the tests through client, so the tests
 * and the page share the same storage and connection state.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/session/loginDataCache') as typeof import('#/services/session/loginDataCache')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./ChangePasswordPage') as typeof import('./ChangePasswordPage')),
}));

// The server's state and the stored session would otherwise carry over from one test to the next.
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
});
afterEach(() => jest.restoreAllMocks());

const path = '/uaa/user/password';
/**
 * Tells whether the change request has reached the server, whatever the reply.
 */
const asked = async () => (await server.requests()).some((request) => request.path === path);

/**
 * Renders the page, fills in both fields and presses the submit key. It does not wait for the
 * request, so each test waits for the effect it needs.
 */
const submit = () => {
  const { default: ChangePasswordPage } = client;
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ChangePasswordPage navigation={{} as never} route={{ params: { oldPassword: 'demo1234' } }} />
    </SafeAreaInsetsContext>,
  );
  for (const name of ['新密码', '确认密码']) fireEvent.changeText(screen.getByLabelText(name), 'abcd+1234');
  fireEvent(screen.getByLabelText('确认密码'), 'submitEditing');
};

test('a new password that the server accepts late is not that of the next user of the device', async () => {
  const { storage, openSession, LoginDataCache } = client;
  await openSession('zhanggong', await server.login('zhanggong'));
  // The delay leaves time to leave the page and log in as someone else before the reply.
  await server.delay(path, 3000);
  submit();
  // Leaving before the request is sent would not test a late reply.
  await waitFor(async () => expect(await asked()).toBe(true));
  screen.unmount();
  // Unmounting without a changed password ends the session, and the next login has to come after
  // that.
  await waitFor(() => expect(storage.isLogin()).toBe(false), { timeout: 5000 });

  await openSession('ligong', await server.login('ligong'));
  await LoginDataCache.saveLoginUser('ligong', 'demo1234');
  // Set for the second user, so that the late reply could wrongly clear it.
  storage.saveNeedsNewPassword(true);
  const goOn = jest.spyOn(storage, 'gotoHomeMain');
  // The request was sent before this wait of three seconds began, so its delayed reply falls
  // within it.
  await new Promise((done) => setTimeout(done, 3000));
  const saved = await LoginDataCache.loadLoginUsers();
  // The first user's new password is "abcd+1234", so the old value shows that the second user's
  // entry was not renewed.
  expect(saved.find(({ username }) => username === 'ligong')?.password).toBe('demo1234');
  expect(storage.needsNewPassword).toBe(true);
  expect(goOn).not.toHaveBeenCalled();
}, 15_000);

// The stored project comes from an earlier user. The refused menus make loading the rights fail,
// and the page must then leave that project before going home.
test('a new user of a shared device does not enter the project of the last one without a right to it', async () => {
  const { storage, openSession } = client;
  await openSession('zhanggong', await server.login('zhanggong'));
  storage.saveLastTenant('101');
  storage.saveProject('2002', '滨江花园二期');
  await server.fail('/app/portals/menus/byPortalType', { status: 403, body: {}, always: true });
  // The mock keeps the test from really entering the home page.
  const goOn = jest.spyOn(storage, 'gotoHomeMain').mockImplementation();
  submit();
  await waitFor(() => expect(goOn).toHaveBeenCalled());
  expect(storage.hasChoose()).toBe(false);
  screen.unmount();
});

// Offline mode belongs to the project, while the password belongs to the account, so the request
// must still go out.
test('an initial password can also be replaced if the last project is in offline mode', async () => {
  const { storage, openSession, setOfflineModal } = client;
  await openSession('zhanggong', await server.login('zhanggong'));
  storage.saveLastTenant('101');
  storage.saveProject('2001', '滨江花园一期');
  setOfflineModal(true);
  const goOn = jest.spyOn(storage, 'gotoHomeMain').mockImplementation();
  submit();
  await waitFor(() => expect(goOn).toHaveBeenCalled());
  expect(await asked()).toBe(true);
  screen.unmount();
});

// A status of 400 is a clear refusal and gets the fixed text. After a 504 the outcome is open, so
// the user is told about the timeout instead.
test.each([
  [400, '修改密码失败！'],
  [504, '请求超时，请稍后重试'],
])('a new password that is answered with status %i is reported as “%s”', async (status, text) => {
  const { storage, openSession, Toast } = client;
  await openSession('zhanggong', await server.login('zhanggong'));
  storage.saveLastTenant('101');
  await server.fail(path, { status, body: '<html></html>' });
  const tell = jest.spyOn(Toast, 'info').mockImplementation();
  submit();
  // Comparing the whole list of calls also proves that there is just one toast.
  await waitFor(() => expect(tell.mock.calls).toEqual([[text]]));
  screen.unmount();
});
