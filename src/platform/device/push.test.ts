/*
 * Simulates starts of the client on Android, and checks that a link or a tapped notification
 * counts once per task. `start` loads `./push` anew, which resets its variables, while `mockPhone`
 * keeps the stored values and the task id between starts.
 */
import type { PushEvent } from './push';

/**
 * Jest moves `jest.mock` above the imports, and its factories may use this variable only because
 * the name starts with "mock".
 */
const mockPhone = { taskId: 7, kept: new Map<string, string | null>() };
jest.mock('expo-notifications');
jest.mock('../client', () => ({ platformName: 'android' }));
jest.mock('../internal/system', () => ({ system: () => ({ taskId: () => mockPhone.taskId }) }));
jest.mock('../window/syncStorage', () => ({
  storeSync: (key: string, text: string) => mockPhone.kept.set(key, text),
  readSync: (key: string) => mockPhone.kept.get(key) ?? null,
}));

/** Starts the client as Android does, with the link or the notification that opened its task. */
const start = async (link: string | null, identifier?: string): Promise<PushEvent[]> => {
  jest.resetModules();
  // After the reset, `./push` gets a new copy of react-native, so the spy has to be set on that
  // copy.
  const { Linking }: typeof import('react-native') = require('react-native');
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(link);
  const request = { identifier, content: { data: { mobileData: '{}', tenantId: '9001' } } };
  const tapped = identifier ? { notification: { request } } : null;
  jest.mocked(require('expo-notifications').getLastNotificationResponse).mockReturnValue(tapped);
  const { push } = require('./push');
  const heard: PushEvent[] = [];
  push.onPushMessage((event: PushEvent) => heard.push(event));
  push.firePushMessage();
  // The link arrives through a promise, after `firePushMessage` has returned.
  await new Promise((done) => setTimeout(done, 10));
  return heard;
};

test('a link that wakes the client logs in once, and not again when Android restarts the client after a logout', async () => {
  const link = 'siteclient://wakeApp?code=1';
  expect(await start(link)).toHaveLength(1);
  expect(await start(link)).toEqual([]);
  // The stored opener begins with task 7, so the same link counts as new in task 8.
  mockPhone.taskId = 8;
  expect(await start(link)).toHaveLength(1);
});

test('a notification that opened the client takes the user to its project once, not after each restart by Android', async () => {
  mockPhone.taskId = 9;
  expect(await start(null, 'a')).toHaveLength(1);
  expect(await start(null, 'a')).toEqual([]);
  expect(await start(null, 'b')).toHaveLength(1);
});
