import { type RequestOptions, requestJSON } from '#/transport/request';

/** Registers the device for the user's messages; an empty token releases it. */
export const notificationsTest = (deviceToken: string, deviceType: string, options: RequestOptions = {}) =>
  requestJSON<unknown>('/notification/notifications/devices', {
    method: 'POST',
    body: JSON.stringify({ deviceToken, deviceType }),
    // Goes out beside a logout, too, when the login may be over already, and whatever mode the user leaves behind.
    silent: true,
    forceFetch: true,
    ...options,
  });

export const notificationsDevices = async (deviceToken: string, deviceType: string) => {
  try {
    return await notificationsTest(deviceToken, deviceType);
  } catch (error) {
    console.log('notificationsDevices', String(error));
  }
};
