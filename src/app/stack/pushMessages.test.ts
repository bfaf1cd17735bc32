import '#/platform/testing/browserStorage';
import { type PushMessage, PushNotification } from '#/services/push';
import { findParameter, receivePush } from './pushMessages';

test.each([
  ['code=abc&x=1', 'abc'],
  ['x=1&code=%u5F20%20a', '张 a'],
  ['barcode=1', null],
  ['code=', ''],
  [undefined, null],
])('the code in %s is %s', (query, code) => {
  expect(findParameter(query, 'code')).toBe(code);
});

test('a notification that is tapped before the login opens afterwards', async () => {
  const heard: (PushMessage | undefined)[] = [];
  const message = { messageType: 'NOTIFICATION', deptId: '2001' };
  await receivePush(message, '101', () => undefined);
  PushNotification.addListener((one) => heard.push(one));
  PushNotification.firePushMessage();
  expect(heard).toEqual([message]);
});
