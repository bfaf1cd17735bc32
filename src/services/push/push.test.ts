/*
 * Checks how the client itself delivers push messages, with one listener that records its
 * arguments in `heard`. The listener is added before each test and removed after it, and the held
 * message is cleared, because both outlive a single test in the module's state.
 */
import '#/transport/testing/localServer';
import { pushOutOpenData } from '#/core/kept/localValues';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { PushNotification } from './index';

const heard: unknown[][] = [];
const listener = (...message: unknown[]) => heard.push(message);

beforeEach(() => {
  heard.length = 0;
  PushNotification.addListener(listener);
});
afterEach(() => {
  PushNotification.removeListener(listener);
  PushNotification.clearPushMessage();
});

test('a held message is delivered until it is cleared', () => {
  // The tenant goes in as the number 102 and arrives as the string '102'.
  PushNotification.testPushMessage({ content: 'a' }, 102);
  PushNotification.firePushMessage();
  PushNotification.firePushMessage();
  PushNotification.clearPushMessage();
  PushNotification.firePushMessage();
  expect(heard).toEqual([
    [{ content: 'a' }, '102'],
    [{ content: 'a' }, '102'],
  ]);
});

test('a request from another app becomes a message if it names its tenant', () => {
  pushOutOpenData({ tenantId: '101', projectId: '2001', type: 'QualityDetailPage' });
  PushNotification.firePushMessage();
  const [message] = heard[0] as [{ link: string; deptId: string }];
  expect(message.deptId).toBe('2001');
  expect(JSON.parse(message.link)).toMatchObject({ mobile: { type: 'QualityDetailPage' } });
  PushNotification.clearPushMessage();
  pushOutOpenData({ projectId: '2001' });
  PushNotification.firePushMessage();
  // The second request names no tenant: it adds no call, yet it is gone from storage.
  expect([heard.length, storage.outOpenData]).toEqual([1, undefined]);
});

// `null` is valid JSON and causes no call, while `{` fails to parse and causes one call without
// arguments.
test.each([
  ['null', []],
  ['{', [[]]],
])('a message that reads %s', (mobileData, calls) => {
  emit('onPushMessage', { mobileData, tenantId: '101' });
  expect(heard).toEqual(calls);
});
