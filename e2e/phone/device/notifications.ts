/*
 * Keeps the state of notifications: whether they are allowed, and which one the user tapped last.
 * The modules and `tap` share it, so a tapped message is what the client reads as its last
 * response until it clears it. The client must have asked for the permission successfully before
 * `tap` works. Tokens, channels and badges get fixed answers.
 */
import type { Questions } from './questions';

/** The system's push service, and the notification with which the user opens the client. */
export const makeNotifications = (platform: 'android' | 'ios', { ask }: Questions) => {
  // One slot, not a queue: a second tap replaces a response that was not cleared.
  let last: object | null = null;
  let lastId = 0;
  let isAllowed = false;
  const events = { addListener: () => undefined, removeListeners: () => undefined };
  return {
    modules: {
      ExpoPushTokenManager: { ...events, getDevicePushTokenAsync: async () => `token of ${platform}` },
      ExpoNotificationsEmitter: {
        ...events,
        getLastNotificationResponse: () => last,
        clearLastNotificationResponse: () => {
          last = null;
        },
      },
      ExpoNotificationsHandlerModule: { ...events, handleNotificationAsync: async () => undefined },
      ExpoNotificationChannelManager: { ...events, setNotificationChannelAsync: async () => null },
      ExpoBadgeModule: { ...events, setBadgeCountAsync: async () => true },
      ExpoNotificationPermissionsModule: {
        ...events,
        getPermissionsAsync: async () => ({ granted: isAllowed, canAskAgain: true }),
        requestPermissionsAsync: async () => {
          // iOS allows it at once. Android waits for the user's answer, which stays false if the
          // permission is not declared.
          isAllowed = platform === 'ios' || (await ask(['android.permission.POST_NOTIFICATIONS']));
          return { granted: isAllowed };
        },
      },
      NotificationsServerRegistrationModule: { ...events, getRegistrationInfoAsync: async () => null },
    },
    /** Android passes the message in the content, iOS in the trigger. */
    tap: (sent: object) => {
      if (!isAllowed) throw new Error('The system shows no notifications of a client that has not asked for them.');
      // Gives each tap its own identifier, so two taps with the same message remain
      // distinguishable.
      lastId += 1;
      // For a message `m`, Android yields `content.data = m` and a trigger without payload; iOS
      // yields `content.data = null` and `trigger.payload = m`.
      const content = platform === 'android' ? { data: sent } : { data: null };
      const trigger = platform === 'ios' ? { type: 'push', payload: sent } : { type: 'push' };
      last = {
        actionIdentifier: 'tap',
        notification: { date: 0, request: { identifier: `${lastId}`, content, trigger } },
      };
    },
  };
};
