import type { UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import * as account from '#/services/account';
import { askWhoseLink } from '#/services/session/askWhoseLogin';
import { openSession } from '#/services/session/login';
import { loadAuthorities } from '#/services/tenant';
import { RequestError } from '#/transport/request';

/** The account, with the token that a sign-on has opened for it. */
export type SignedOnUser = UserInfo & { token?: string };

/** Logs in by an authorisation code; false when the server gives no token for it. */
export const exchangeCode = async (code: string): Promise<boolean> => {
  // A code that is refused says nothing about the login that the user has.
  const reply = await account.loginAuth2Code(code, { silent: true }).catch((error: unknown) => {
    if (error instanceof RequestError && error.needLogin) return undefined;
    throw error;
  });
  const user: SignedOnUser | undefined = reply?.data;
  if (!reply || !user?.token || !user.username) return false;
  await openSession(user.username, user.token, { reply, onAccepted: askWhoseLink });
  return true;
};

/** Loads the rights of the current project anew; false when they cannot be had. */
export const reloadRights = (): Promise<boolean> => new Promise((done) => loadAuthorities(storage.loadProject(), done));
