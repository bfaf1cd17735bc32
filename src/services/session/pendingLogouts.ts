import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { RequestError } from '#/transport/request';
import { uaaLoginOut } from '../account/api';
import { notificationsTest } from '../push/api';
import { forToken } from './forToken';

const KEY = 'unheardLogouts';
const pending = () => storage.getItem<string[]>(KEY) ?? [];

/** Remembers a logout that did not reach the server, where the token is still valid. */
export const storePendingLogout = (token: string): void => storage.setItem(KEY, [...pending(), token]);

const isRefused = (error: unknown): boolean =>
  error instanceof RequestError && !error.needLogin && [400, 403, 404].includes(error.response?.status ?? 0);

/** Ends the logins on the server that have ended here while it could not be reached. */
export const sendPendingLogouts = async (): Promise<void> => {
  for (const token of pending()) {
    try {
      // The same link can log in again with the same token. That login must not end.
      if (token !== storage.getLoginToken()) {
        // Until then, the device shows the messages of the previous user.
        await notificationsTest('', platformName, forToken(token)).catch((error) => {
          // If the server does not know the device, the logout must still be sent.
          if (!isRefused(error)) throw error;
        });
        await uaaLoginOut(forToken(token));
      }
    } catch (error) {
      logError('sendPendingLogouts', error);
      // If the server no longer knows the login, it is over, too.
      if (!(error instanceof RequestError && error.needLogin)) return;
    }
    storage.setItem(
      KEY,
      pending().filter((one) => one !== token),
    );
  }
};
