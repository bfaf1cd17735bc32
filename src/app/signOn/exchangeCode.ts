import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import type { UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import * as account from '#/services/account';
import { openSession } from '#/services/session/login';
import { loadAuthorities } from '#/services/tenant';
import { RequestError } from '#/services/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** The account, with the token that a sign-on has opened for it. */
export type SignedOnUser = UserInfo & { token?: string };

/** The user goes on with the login that he has. */
export class KeptLogin extends Error {}

const nameOf = (user: UserInfo | undefined): string => user?.accountInfo?.name || user?.name || user?.username || '';

/** A link may hold the token of somebody else, under whose name all that follows would go out. */
export const askWhoseLogin = async (user: UserInfo): Promise<void> => {
  if (!storage.isLogin() || sameId(user.qrnAccountId, storage.getUserId())) return;
  // Its mask would lie over the question.
  Toast.hide();
  const isWanted = await new Promise<boolean>((answer) => {
    const present = t('当前登录的是{{name}}。切换后，所有操作都将以新账号进行。', {
      name: nameOf(storage.loadUserInfo()),
    });
    ActionModal.alertConfirmNormal(
      t('是否切换为{{name}}登录？', { name: nameOf(user) }),
      present,
      { onPress: () => answer(false) },
      { text: t('切换'), onPress: () => answer(true) },
    );
  });
  if (!isWanted) throw new KeptLogin();
};

/** Logs in by an authorisation code; false when the server gives no token for it. */
export const exchangeCode = async (code: string): Promise<boolean> => {
  // A code that is refused says nothing about the login that the user has.
  const reply = await account.loginAuth2Code(code, { silent: true }).catch((error: unknown) => {
    if (error instanceof RequestError && error.needLogin) return undefined;
    throw error;
  });
  const user: SignedOnUser | undefined = reply?.data;
  if (!reply || !user?.token || !user.username) return false;
  await openSession(user.username, user.token, { reply, onAccepted: askWhoseLogin });
  return true;
};

/** Loads the rights of the current project anew; false when they cannot be had. */
export const reloadRights = (): Promise<boolean> => new Promise((done) => loadAuthorities(storage.loadProject(), done));
