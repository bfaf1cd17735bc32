import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { LoginDataCache } from '#/services/session/loginDataCache';
import { LoginPage } from './LoginPage';

test('after a reset, the form no longer contains the old password', async () => {
  storage.saveLoginUserName('ligong');
  await LoginDataCache.renewPassword('ligong', 'old+1234');
  const open = jest.spyOn(storage, 'pushNext').mockImplementation();
  const reset = (userName: string) => act(() => Object(open.mock.lastCall?.[2]).onReset(userName));
  const insets = { top: 0, right: 0, bottom: 0, left: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ insets, frame: { x: 0, y: 0, width: 390, height: 844 } }}>
      <LoginPage navigation={{} as never} route={{} as never} />
    </SafeAreaProvider>,
  );
  const shows = (label: string, text: string) =>
    waitFor(() => expect(screen.getByLabelText(label)).toHaveDisplayValue(text));
  await shows('请输入密码', 'old+1234');

  fireEvent.press(screen.getByText('忘记密码'));
  await LoginDataCache.renewPassword('ligong', 'new+1234');
  reset('ligong');
  await shows('请输入密码', 'new+1234');
  reset('13800000041');
  await shows('请输入账户名', '13800000041');
  await shows('请输入密码', '');
});
