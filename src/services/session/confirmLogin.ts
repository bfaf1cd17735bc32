import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import type { UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { AccountInfoCache } from '../account/accountCache';
import { LoginRefused } from './login';

/** The user has decided to keep the current login. */
export class KeptLogin extends LoginRefused {
  constructor() {
    super(t('已取消'));
  }
}

export const nameOf = (user: UserInfo | undefined): string =>
  user?.accountInfo?.name || user?.name || user?.username || '';

const ask = async (user: UserInfo, present: string): Promise<void> => {
  // The loading mask would cover the question.
  Toast.hide();
  const isWanted = await new Promise<boolean>((answer) =>
    ActionModal.alertConfirmNormal(
      t('是否切换为{{name}}登录？', { name: nameOf(user) }),
      present,
      { onPress: () => answer(false) },
      { text: t('切换'), onPress: () => answer(true) },
    ),
  );
  if (!isWanted) throw new KeptLogin();
  // Otherwise the user could submit a form of the page below, which would then count as the new user's.
  Toast.loading('', 60);
};

/**
 * Asks before a token of another user replaces the current login, because all later actions would be made in that
 * user's name. Afterwards the page is blocked, until the caller has opened the new user's home page and hides the toast.
 */
export const confirmLogin = async (user: UserInfo): Promise<void> => {
  if (!storage.isLogin() || sameId(user.qrnAccountId, storage.getUserId())) return;
  await ask(
    user,
    t('当前登录的是{{name}}。切换后，所有操作都将以新账号进行。', { name: nameOf(storage.loadUserInfo()) }),
  );
};

/** The same for a link, which may also arrive after the user has logged out. */
export const confirmLinkLogin = async (user: UserInfo): Promise<void> => {
  if (storage.isLogin()) return confirmLogin(user);
  const last = new AccountInfoCache().getUserInfo(storage.getLoginUserName());
  if (!last || sameId(user.qrnAccountId, last.qrnAccountId)) return;
  await ask(user, t('上次登录的是{{name}}。切换后，所有操作都将以新账号进行。', { name: nameOf(last) }));
};
