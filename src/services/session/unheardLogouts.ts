import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { RequestError } from '#/transport/request';
import { uaaLoginOut } from '../account/api';
import { notificationsTest } from '../push/api';
import { forToken } from './forToken';

const KEY = 'unheardLogouts';
const unheard = () => storage.getItem<string[]>(KEY) ?? [];

/** The server did not hear that this login has ended, so its token still works there. */
export const keepUnheardLogout = (token: string): void => storage.setItem(KEY, [...unheard(), token]);

const isRefused = (error: unknown): boolean =>
  error instanceof RequestError && !error.needLogin && [400, 403, 404].includes(error.response?.status ?? 0);

/** Ends on the server what ended here while it could not be reached. */
export const makeUpForLogouts = async (): Promise<void> => {
  for (const token of unheard()) {
    try {
      // The same link can log in with the same token once more, and that login goes on.
      if (token !== storage.getLoginToken()) {
        // Until then the device goes on showing what is meant for the former user.
        await notificationsTest('', platformName, forToken(token)).catch((error) => {
          // A server that knows of no devices must still hear of the logout.
          if (!isRefused(error)) throw error;
        });
        await uaaLoginOut(forToken(token));
      }
    } catch (error) {
      logError('makeUpForLogouts', error);
      // A login that the server does not know any more is over too.
      if (!(error instanceof RequestError && error.needLogin)) return;
    }
    storage.setItem(
      KEY,
      unheard().filter((one) => one !== token),
    );
  }
};
