import {
  AndroidImportance,
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  getDevicePushTokenAsync,
  getLastNotificationResponse,
  getPermissionsAsync,
  type NotificationResponse,
  requestPermissionsAsync,
  setBadgeCountAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { Linking } from 'react-native';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { md5 } from '../crypto';
import { eventIn, type PushEvent, wakeEvent } from '../internal/pushEvent';
import { system } from '../internal/system';
import { readSync, storeSync } from '../window/syncStorage';
import { askInTurn } from './permissions';

export type { PushEvent } from '../internal/pushEvent';

type Listener = (event: PushEvent) => void;

const listeners = new Set<Listener>();
/** An event that arrived before the client was ready, or that was put back to be opened again. */
let held: PushEvent | undefined;
let lastResponse = '';

const notify = (event: PushEvent) => {
  for (const listener of [...listeners]) listener(event);
};

/** The user has tapped a notification. The system may report one tap twice: at once, and as the last response. */
const notifyOfTap = (response: NotificationResponse | null, give: Listener) => {
  const { identifier, content, trigger } = response?.notification.request ?? {};
  if (!identifier || identifier === lastResponse) return;
  lastResponse = identifier;
  const event = eventIn(content?.data, trigger && 'payload' in trigger ? trigger.payload : undefined);
  if (event) give(event);
};

/**
 * When Android has ended the client, or the client restarts itself, it starts again with the same link or notification
 * as before. Such a link must not log the user in a second time, because he may have logged out since. Nor may such a
 * notification take him to its project again.
 */
const wasHandled = (kind: 'firstLink' | 'firstTap', name: string): boolean => {
  const opener = `${system().taskId()} ${md5(name)}`;
  if (readSync(kind) === opener) return true;
  storeSync(kind, opener);
  return false;
};

const notifyOfLink = (address: string | null) => {
  const event = address && wakeEvent(address);
  if (event) notify(event);
};

let isListening = false;
const listen = () => {
  if (isListening) return;
  isListening = true;
  // Without this handler, the systems show no notification while the client is open.
  setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: false,
    }),
  });
  addNotificationResponseReceivedListener((response) => notifyOfTap(response, notify));
  Linking.addEventListener('url', ({ url }) => notifyOfLink(url));
  Linking.getInitialURL()
    .then((address) => notifyOfLink(address && wasHandled('firstLink', address) ? null : address))
    .catch((error) => console.warn('The link that opened the client', error));
};

const readToken = async (): Promise<string> => {
  if (platformName === 'android') {
    await setNotificationChannelAsync('messages', { name: t('消息'), importance: AndroidImportance.HIGH });
  }
  // Without the user's permission both systems show no notifications.
  const { granted, canAskAgain } = await getPermissionsAsync();
  if (!granted && canAskAgain) await askInTurn(requestPermissionsAsync);
  return String((await getDevicePushTokenAsync()).data);
};

/** The phone's push messages, and the links that wake the client. Browsers have neither. */
export const push = {
  /** Many phones have no push service and therefore no token. That is not an error. */
  getDeviceToken(callback: (error?: unknown, token?: string) => void): void {
    readToken().then(
      (token) => callback(undefined, token),
      (error) => {
        console.log('No push service', String(error));
        callback();
      },
    );
  },
  /** Not every phone shows a number on the app's icon. */
  async setIconCount(count: number): Promise<void> {
    await setBadgeCountAsync(count);
  },
  clearPushMessage(): void {
    held = undefined;
    clearLastNotificationResponse();
  },
  /** Delivers the notification that the user tapped to open the client. */
  firePushMessage(): void {
    notifyOfTap(getLastNotificationResponse(), (event) => {
      if (!wasHandled('firstTap', lastResponse)) held = event;
    });
    if (held) notify(held);
  },
  testPushMessage(mobileData: string, tenantId: string): void {
    held = { mobileData, tenantId };
  },
  onPushMessage(listener: Listener): () => void {
    listeners.add(listener);
    listen();
    return () => void listeners.delete(listener);
  },
};
