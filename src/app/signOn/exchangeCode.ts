import type { UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import * as account from '#/services/account';
import { confirmLinkLogin } from '#/services/session/confirmLogin';
import { openSession } from '#/services/session/login';
import { loadAuthorities } from '#/services/tenant';
import { RequestError } from '#/transport/request';

/** The account, with the token of its single sign-on. */
export type SignedOnUser = UserInfo & { token?: string };

/** Logs in with an authorisation code. Resolves to false if the server returns no token for it. */
export const exchangeCode = async (code: string): Promise<boolean> => {
  // A refused code says nothing about the user's existing login.
  const reply = await account.loginAuth2Code(code, { silent: true }).catch((error: unknown) => {
    if (error instanceof RequestError && error.needLogin) return undefined;
    throw error;
  });
  const user: SignedOnUser | undefined = reply?.data;
  if (!reply || !user?.token || !user.username) return false;
  await openSession(user.username, user.token, { reply, onAccepted: confirmLinkLogin });
  return true;
};

/** Loads the rights for the current project again. Resolves to false if that fails. */
export const reloadRights = (): Promise<boolean> => new Promise((done) => loadAuthorities(storage.loadProject(), done));
