import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { AccountInfoCache } from '#/services/account/accountCache';
import { OverlayHost } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { AccountLoginView, CodeLoginView, NewStyleLoginView } from './forms';
import type { LoginFormProps } from './LoginForm';

const props = () => ({
  userName: 'ligong',
  isDisabled: true,
  showPassword: true,
  loginAction: jest.fn<boolean, Parameters<LoginFormProps['loginAction']>>(() => true),
  fogotAction: jest.fn(),
  privateShowAction: jest.fn(),
  privateUpdateAction: jest.fn(),
  sendSms: jest.fn(),
});

const show = (form: ReactElement) => {
  const insets = { top: 0, right: 0, bottom: 0, left: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ insets, frame: { x: 0, y: 0, width: 390, height: 844 } }}>
      {form}
      <OverlayHost />
    </SafeAreaProvider>,
  );
};

const enter = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const submit = (label: string) => fireEvent(screen.getByLabelText(label), 'submitEditing');

afterEach(() => {
  Toast.hide();
  jest.useRealTimers();
  jest.restoreAllMocks();
  storage.resetStorageData();
});

test.each([
  ['您的验证码123456，5分钟内有效', '123456'],
  ['订单1234567', ''],
  ['12345 654321', '654321'],
  ['无', ''],
])('the text message "%s" fills in "%s"', (smsBody, code) => {
  const given = props();
  show(<NewStyleLoginView {...given} showPassword={false} />);
  act(() => emit('fillLoginSmsCode', { smsBody }));
  expect(screen.getByLabelText('请输入验证码')).toHaveDisplayValue(code);
});

test('switching to the other way to log in keeps the account and clears the password', () => {
  const given = props();
  show(<AccountLoginView {...given} />);
  enter('密码', 'demo1234');
  fireEvent.press(screen.getByText('验证码登录'));
  expect(screen.getByLabelText('手机号')).toHaveDisplayValue('ligong');
  expect(screen.getByLabelText('短信验证码')).toHaveDisplayValue('');
  fireEvent.press(screen.getByText('账户密码登录'));
  submit('密码');
  expect(given.loginAction).not.toHaveBeenCalled();
});

test('a remembered password is cleared when the account changes', async () => {
  jest
    .spyOn(AccountInfoCache.prototype, 'getCurrentAccountInfo')
    .mockResolvedValue({ key: 'ligong', value: 'demo1234' });
  show(<AccountLoginView {...props()} />);
  const password = screen.getByLabelText('密码');
  await waitFor(() => expect(password).toHaveDisplayValue('demo1234'));
  enter('账户名', 'wangwu');
  expect(password).toHaveDisplayValue('');
  enter('密码', 'demo1234');
  enter('账户名', 'wangwu2');
  expect(password).toHaveDisplayValue('demo1234');
});

test('a remembered password that loads slowly is not filled in for another account', async () => {
  const loading = Promise.resolve({ key: 'ligong', value: 'demo1234' });
  jest.spyOn(AccountInfoCache.prototype, 'getCurrentAccountInfo').mockReturnValue(loading);
  show(<AccountLoginView {...props()} />);
  enter('账户名', 'wangwu');
  await act(() => loading);
  expect(screen.getByLabelText('密码')).toHaveDisplayValue('');
});

test('internal staff log in with a ticket, staff of suppliers with their password', () => {
  jest.spyOn(EditionConfig, 'hasInnerLoginModule').mockReturnValue(true);
  const given = props();
  show(<AccountLoginView {...given} />);
  enter('密码', 'demo1234');
  submit('密码');
  fireEvent.press(screen.getByRole('switch'), { preventDefault: () => undefined });
  submit('密码');
  expect(given.loginAction.mock.calls).toEqual([
    ['ligong', 'demo1234', true, true],
    ['ligong', 'demo1234', false, true],
  ]);
  expect(storage.isLoginInner()).toBe('1');
});

test('the e-mail edition sends its codes to e-mail addresses', () => {
  jest.useFakeTimers();
  jest.spyOn(EditionConfig, 'hasEmailLogin').mockReturnValue(true);
  const given = props();
  show(<CodeLoginView {...given} userName="li@example.com" />);
  fireEvent.press(screen.getByText('获取验证码'));
  expect(given.sendSms).toHaveBeenCalledWith('li@example.com', 1);
});

test('an edition can ask for consent before the user enters anything', async () => {
  jest.spyOn(EditionConfig, 'isShowPrivateAlert').mockReturnValue(true);
  const given = props();
  show(<NewStyleLoginView {...given} />);
  expect(await screen.findByText(/^欢迎使用【[^{]+】$/)).toBeOnTheScreen();
  fireEvent.press(screen.getByText('同意'));
  await act(() => new Promise((done) => setTimeout(done, 450)));
  expect(given.privateUpdateAction).toHaveBeenCalledWith(false);
});
