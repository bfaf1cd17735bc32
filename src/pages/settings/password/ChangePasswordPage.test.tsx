import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/session/loginDataCache') as typeof import('#/services/session/loginDataCache')),
  ...(require('./ChangePasswordPage') as typeof import('./ChangePasswordPage')),
}));

test('a new password that the server accepts late is not that of the next user of the device', async () => {
  const { storage, openSession, LoginDataCache, default: ChangePasswordPage } = client;
  const asked = async () => (await server.requests()).some((request) => request.path === path);
  const path = '/uaa/user/password';
  await openSession('zhanggong', await server.login('zhanggong'));
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ChangePasswordPage navigation={{} as never} route={{ params: { oldPassword: 'demo1234' } }} />
    </SafeAreaInsetsContext>,
  );
  for (const name of ['新密码', '确认密码']) fireEvent.changeText(screen.getByLabelText(name), 'abcd+1234');
  await server.delay(path, 3000);
  fireEvent.press(screen.getByText('提交'));
  await waitFor(async () => expect(await asked()).toBe(true));
  screen.unmount();
  await waitFor(() => expect(storage.isLogin()).toBe(false), { timeout: 5000 });

  await openSession('ligong', await server.login('ligong'));
  await LoginDataCache.saveLoginUser('ligong', 'demo1234');
  storage.saveNeedsNewPassword(true);
  const goOn = jest.spyOn(storage, 'gotoHomeMain');
  await new Promise((done) => setTimeout(done, 3000));
  const saved = await LoginDataCache.loadLoginUsers();
  expect(saved.find(({ username }) => username === 'ligong')?.password).toBe('demo1234');
  expect(storage.needsNewPassword).toBe(true);
  expect(goOn).not.toHaveBeenCalled();
}, 15_000);
