import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { reachesServer } from '#/transport/network/connection';
import * as api from './api';
import { PushNotification, pushSlots } from './PushNotification';

const pushToken = (): Promise<string | undefined> =>
  new Promise((resolve, reject) => {
    PushNotification.getDeviceToken((error, token) => {
      if (token) resolve(token);
      else if (error) reject(error);
      else resolve(undefined);
    });
  });

let boundIn = '';
/** A registration is valid for one login in one project. */
const place = () => [storage.getLoginToken(), storage.getTenantId(), storage.loadProject()].join();

/** Registers the device for the user's messages. If this is refused, it is tried again the next time. */
export const notificationsDevices = async (onlyIfChanged = false): Promise<void> => {
  if (!reachesServer()) return;
  const token = await pushToken();
  const here = place();
  if (!token || (token === storage.getDeviceToken() && (onlyIfChanged || here === boundIn))) return;
  const reply = await api.notificationsDevices(token, platformName);
  if (!reply) return;
  storage.setDeviceToken(token);
  boundIn = here;
};

/** Removes the registration, so that the next user neither gets this user's messages nor sees their number. */
export const resetNotificationsDevices = (): void => {
  storage.setDeviceToken('');
  pushSlots.native?.setIconCount(0).catch((error: unknown) => logError('setIconCount', error));
  api.notificationsDevices('', platformName).catch((error: unknown) => logError('resetNotificationsDevices', error));
};
