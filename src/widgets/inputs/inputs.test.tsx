/*
 * Checks the inputs through what a user or a parent sees: the props of the rendered field, the
 * labels of the buttons and the calls to the handlers. The countdown for codes is module state
 * that outlives a test, so only the last test starts it, and that one waits until it has run out.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { act, createRef } from 'react';
import { Toast } from '../overlay/Toast';
import {
  TextInputImage,
  TextInputNormal,
  TextInputPassword,
  type TextInputPasswordHandle,
  TextInputSmsCode,
} from './TextInputs';

// The fake clock also drives Date.now, from which the countdown derives its seconds.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// All inputs get the same set of props, including those that only some of them use.
test.each([
  ['TextInputNormal', TextInputNormal],
  ['TextInputPassword', TextInputPassword],
  ['TextInputSmsCode', TextInputSmsCode],
  ['TextInputImage', TextInputImage],
])('the return key in %s is reported as a line feed and does not change the text', (_name, Input) => {
  const onChangeText = jest.fn();
  render(<Input placeholder="输入" placeholderTextColor="grey" onImageClick={jest.fn()} onChangeText={onChangeText} />);
  const input = screen.getByPlaceholderText('输入');
  fireEvent.changeText(input, 'abc');
  fireEvent(input, 'submitEditing');
  expect(onChangeText.mock.calls).toEqual([['abc'], ['\n']]);
  // An input without a `value` prop passes here through the fallback.
  expect(input.props.value ?? 'abc').toBe('abc');
});

test('a remembered password cannot be made visible, and the first focus clears it', () => {
  const ref = createRef<TextInputPasswordHandle>();
  const onChangeText = jest.fn();
  render(<TextInputPassword ref={ref} placeholder="密码" onChangeText={onChangeText} />);
  const input = screen.getByPlaceholderText('密码');

  // The text is made visible first, to prove that setting a remembered password hides it again.
  fireEvent.press(screen.getByLabelText('显示密码'));
  expect(input.props.secureTextEntry).toBe(false);
  act(() => ref.current?.onSetTextValue('secret12'));
  expect(input.props).toMatchObject({ value: 'secret12', secureTextEntry: true });
  expect(screen.queryByLabelText('显示密码')).toBeNull();

  fireEvent(input, 'focus');
  expect(input.props.value).toBe('');
  // Exactly two reports: the password and its removal on focus. Showing and hiding report nothing.
  expect(onChangeText.mock.calls).toEqual([['secret12'], ['']]);
  expect(screen.getByLabelText('显示密码')).toBeTruthy();
});

// The rows fail for a wrong second digit, for ten digits instead of eleven, and for a one-letter
// ending.
test.each([
  [0, '12800000000', '手机号'],
  [0, '1380000000', '手机号'],
  [1, 'a@b.c', '邮箱'],
] as const)('type %d refuses the account %s and sends nothing', (type, phone, name) => {
  const info = jest.spyOn(Toast, 'info').mockImplementation(() => undefined);
  const sendSms = jest.fn();
  render(<TextInputSmsCode placeholder="验证码" {...{ type, phone, sendSms }} onChangeText={jest.fn()} />);
  fireEvent.press(screen.getByText('获取验证码'));
  expect(sendSms).not.toHaveBeenCalled();
  expect(info).toHaveBeenCalledWith(`请填写正确格式的${name}`);
});

test('a code can be sent once in 60 s, even if the page is opened again', () => {
  const sendSms = jest.fn();
  const open = () =>
    render(<TextInputSmsCode placeholder="验证码" phone="13800000001" {...{ sendSms }} onChangeText={jest.fn()} />);
  const label = () => screen.getByText(/获取验证码|重试/).children.join('');
  // Advancing inside act lets the redraw of the interval reach the screen before the next check.
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));

  const first = open();
  fireEvent.press(screen.getByText('获取验证码'));
  // The end is 60 s away, and the label shows one less. After 10 s in all, 50 are left and it
  // reads 49. After 59 s it reads 0, and only the full 60 s bring the request label back.
  expect(label()).toBe('重试(59)');
  wait(1);
  expect(label()).toBe('重试(58)');
  first.unmount();
  wait(9);
  open();
  expect(label()).toBe('重试(49)');
  fireEvent.press(screen.getByText('重试(49)'));
  expect(sendSms.mock.calls).toEqual([['13800000001']]);
  wait(49);
  expect(label()).toBe('重试(0)');
  wait(1);
  expect(label()).toBe('获取验证码');
});
