import { type RequestOptions, requestJSON } from '#/transport/request';

/** Registers the device for the user's messages. An empty token removes the registration. */
export const notificationsTest = (deviceToken: string, deviceType: string, options: RequestOptions = {}) =>
  requestJSON<unknown>('/notification/notifications/devices', {
    method: 'POST',
    body: JSON.stringify({ deviceToken, deviceType }),
    // This is also sent during a logout, when the login may already be over, and in any offline mode.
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
