/*
 * Walks through the whole password reset on the rendered page, with a local server and a slider
 * that succeeds at once. One long test covers the refusals of both steps on the way to success, so
 * each part relies on the state left by the one before it.
 */
import { NavigationContext } from '@react-navigation/native';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { startServerForClient } from '#/transport/testing/localServer';

let server: Awaited<ReturnType<typeof startServerForClient>>;
beforeAll(async () => {
  server = await startServerForClient();
});
// Hides the toast that the last step leaves open, then returns the promise so that the server is
// closed before the run ends.
afterAll(() => {
  (require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')).Toast.hide();
  return server.close();
});

const code = '/uaa/user/password/forgot/code';
const reset = '/uaa/user/password/forgot/reset';

test('on phones, the captcha leads to a code, and the code to a new password', async () => {
  const { default: ForgotPage } = require('./ForgotPage') as typeof import('./ForgotPage');
  const { sliderCaptcha } = require('./sliderCaptcha') as typeof import('./sliderCaptcha');
  // Replaces the slider, as the first step sends nothing without it.
  sliderCaptcha.show = async () => 'proof';
  const { renderOverlays } = require('#/widgets/overlay/testHelpers') as typeof import('#/widgets/overlay/testHelpers');
  const goBack = jest.fn();
  const onReset = jest.fn();
  const navigation = { goBack, isFocused: () => true, setOptions: () => undefined } as any;
  renderOverlays(
    null,
    <NavigationContext.Provider value={navigation}>
      <ForgotPage navigation={navigation} route={{ params: { title: '找回密码', onReset } }} />
    </NavigationContext.Provider>,
  );
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

  type('账户名', '13900000000');
  type('图片验证码', '1234');
  press('下一步');
  // This number fails the identity check, so no code is requested and the typed digits stay in the
  // field for the next attempt.
  await waitFor(() => screen.getByText('手机号未注册，请联系管理员'));

  type('账户名', '13800000001');
  fireEvent(screen.getByLabelText('图片验证码'), 'submitEditing');
  // The typed digits do not match those of the server.
  await waitFor(() => screen.getByText(/^账户名或图片验证码错误/));

  // The refused code request has loaded a new picture and emptied the field, so the digits must be
  // typed again.
  expect(screen.getByLabelText('图片验证码').props.value).toBe('');
  type('图片验证码', '5678');
  // Sets a successful reply for the code request, so the digits need not match the picture.
  await server.fail(code, { status: 200, body: { code: 200 } });
  fireEvent(screen.getByLabelText('图片验证码'), 'submitEditing');
  await waitFor(() => screen.getByText('找回密码（2/2）'));
  // The number 13800000001 is shown with its middle digits hidden.
  screen.getByText('发送验证码到138****0001');

  type('手机验证码', '123456');
  type('密码', 'abc+123');
  type('确认', 'abc');
  // "abc" differs from "abc+123", so the step stops before any request is sent.
  fireEvent(screen.getByLabelText('确认'), 'submitEditing');
  await waitFor(() => screen.getByText('前后两次密码不一致，请重新输入！'));
  type('确认', 'abc+123');
  // Here the code in the body is the text "200", while it was a number above. The page must accept
  // both.
  await server.fail(reset, { status: 200, body: { code: '200' } });
  fireEvent(screen.getByLabelText('确认'), 'submitEditing');
  await waitFor(() => expect(goBack).toHaveBeenCalledTimes(1));
  // The caller learns which account was reset and can fill it in.
  expect(onReset).toHaveBeenCalledWith('13800000001');
  const sent = (await server.requests()).filter(({ path }) => path === reset);
  const base64 = (text: string) => Buffer.from(text).toString('base64');
  // One entry proves that the mismatched attempt was not sent. The values travel in base64, so
  // "123456" is expected as "MTIzNDU2".
  expect(sent.map(({ query }) => query)).toEqual([
    { mobile: base64('13800000001'), code: base64('123456'), pwd: base64('abc+123') },
  ]);
});
