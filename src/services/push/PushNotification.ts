/*
 * Passes push messages to listeners, either from the phone's push service in `pushSlots.native` or
 * through the client's own `onPushMessage` event. Without a native service, `testPushMessage` puts
 * a message into `held` and `firePushMessage` emits it; a request from another app is first turned
 * into such a message. Both routes end in the handler from `passTo`, which parses the JSON text.
 * The native service has to be assigned before listeners are added, since `addListener` picks the
 * source once.
 */
import { MESSAGE_TYPE_NOTIFICATION } from '#/core/constants/messages';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { popOutOpenData } from '#/core/kept/localValues';
import { storage } from '#/core/session';
import { emit, on } from '#/platform/events';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import type { Message } from '../messages/api';

/** A push message for the listeners. `mobileData` is the JSON text of one message. */
interface PushEvent {
  mobileData: string;
  tenantId: string;
}

/** The phone's own push service. Without one, the client itself delivers the held messages. */
interface NativePush {
  getDeviceToken(callback: (error?: unknown, token?: string) => void): void;
  /** Shows a number on the client's icon. 0 removes it. */
  setIconCount(count: number): Promise<void>;
  clearPushMessage(): void;
  firePushMessage(): void;
  testPushMessage(mobileData: string, tenantId: string): void;
  onPushMessage(listener: (event: PushEvent) => void): () => void;
}

/** Assigned at the start on phones with a push service. */
export const pushSlots: { native?: NativePush } = {};

export type PushMessage = Partial<Message> & {
  messageTypeShow?: string;
  messageTimeShow?: string;
  contentShow?: string;
};
export type PushListener = (message?: PushMessage, tenantId?: string) => void;

const sampleTenant = '101';
const sampleMessage: PushMessage = {
  id: '1',
  messageType: MESSAGE_TYPE_NOTIFICATION,
  messageTypeShow: '质量检查',
  content: JSON.stringify({ messageType: '质量检查', messageContent: '三层梁底露筋，请整改' }),
  contentShow: '三层梁底露筋，请整改',
  beRead: true,
  messageTimeShow: '09-10 10:21',
  creatorId: '31',
  creatorName: '张检',
  deptId: '2001',
};

/**
 * Maps each listener to the function that ends its subscription, so removal needs the same
 * function object that was added.
 */
const listeners = new Map<PushListener, () => void>();
/**
 * Holds one message at most; a newer one replaces it. Delivery does not empty it, only
 * `clearPushMessage` does.
 */
let held: { data: PushMessage; tenantId: string } | undefined;

const passTo = (listener: PushListener) => (event: PushEvent) => {
  let message: PushMessage | null;
  try {
    message = JSON.parse(event.mobileData);
  } catch (error) {
    console.log('onPushMessage', String(error));
    ActionModal.alertTip(t('提示'), String(error));
    // Unreadable text still leads to a call, without arguments, so a listener has to cope with a
    // missing message.
    listener();
    return;
  }
  // The text `null` parses without an error but reaches no listener.
  if (message) listener(message, event.tenantId);
};

export const PushNotification = {
  getDeviceToken(callback: (error?: unknown, token?: string) => void): void {
    if (pushSlots.native) pushSlots.native.getDeviceToken(callback);
    else callback();
  },

  clearPushMessage(): void {
    pushSlots.native?.clearPushMessage();
    held = undefined;
  },

  /** Delivers the held message, or the request with which another app has opened the client. */
  firePushMessage(): void {
    if (pushSlots.native) {
      pushSlots.native.firePushMessage();
      return;
    }
    const asked = popOutOpenData();
    if (asked) {
      const { owner, ...opened } = asked;
      // The request has already been taken out, so it is not tried again. Returning also skips a
      // message that is still held.
      if (!opened.tenantId) return;
      if (owner && !sameId(owner.id, storage.getUserId())) {
        ActionModal.alertTip(t('提示'), t('该链接属于{{name}}，请登录该账号后再打开', owner));
        return;
      }
      const message = {
        link: JSON.stringify({ mobile: opened }),
        deptId: opened.projectId,
        messageType: MESSAGE_TYPE_NOTIFICATION,
      };
      // No native service exists on this path, so this only fills `held`, and the emit below
      // delivers it in the same call.
      PushNotification.testPushMessage(message, opened.tenantId);
    }
    if (held) emit('onPushMessage', { mobileData: JSON.stringify(held.data), tenantId: held.tenantId });
  },

  testPushMessage(message: PushMessage = sampleMessage, tenantId: Id = sampleTenant): void {
    const tenant = String(tenantId);
    if (pushSlots.native) pushSlots.native.testPushMessage(JSON.stringify(message), tenant);
    else held = { data: message, tenantId: tenant };
  },

  addListener(listener: PushListener): void {
    // Otherwise a second add would overwrite the function that ends the first subscription, and
    // the listener would hear each message twice.
    PushNotification.removeListener(listener);
    const handler = passTo(listener);
    listeners.set(listener, pushSlots.native ? pushSlots.native.onPushMessage(handler) : on('onPushMessage', handler));
  },

  removeListener(listener: PushListener): void {
    listeners.get(listener)?.();
    listeners.delete(listener);
  },
};
