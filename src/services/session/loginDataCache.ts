import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { md5 } from '#/platform/crypto';
import { getSecret, removeSecret, setSecret } from '#/platform/storage/secrets';
import { AccountDataStore, AccountInfoCache } from '../account/accountCache';

export interface LoginUser {
  username: string;
  /** Empty in the web edition, which has no protected store. */
  password: string;
}

type StoredUsers = Record<string, string>;

/** Replaces the password in the session if the protected store contains it. */
const PROTECTED = 'protected';
const USERS = '_users';
const TENANT = '_LoginData';

const secretName = (loginName: string) => `login_${md5(loginName)}`;

/** Earlier versions kept the password's UTF-8 bytes as hexadecimal text. */
const fromHex = (text: string): string => decodeURIComponent(text.replace(/../g, '%$&'));

const protect = async (loginName: string, password: string): Promise<string> => {
  if (isWebClient()) return '';
  await setSecret(secretName(loginName), password);
  return PROTECTED;
};

/**
 * The users as they are written back. Passwords that an earlier version has stored in readable form are now protected.
 */
const usersToKeep = async (): Promise<StoredUsers> => {
  const users: StoredUsers = {};
  for (const { username, password } of await LoginDataCache.loadLoginUsers()) {
    users[username] = await protect(username, password);
  }
  return users;
};

/** The logins that the login page offers. They are stored outside the tenants, because no user is logged in yet. */
export const LoginDataCache = {
  setData(key: string, value: unknown): void {
    const config = storage.loadLocalConfig(TENANT, false);
    const userDataCache = { ...config?.userDataCache, [key]: value };
    storage.saveLocalConfig({ ...config, userDataCache }, TENANT, false);
  },

  getData<T>(key: string, defaultValue: T): T {
    return (storage.loadLocalConfig(TENANT, false)?.userDataCache?.[key] as T) || defaultValue;
  },

  async saveLoginUser(loginName: string, password: string): Promise<void> {
    if (!loginName || !password) return;
    try {
      const users = await usersToKeep();
      LoginDataCache.setData(USERS, { ...users, [loginName]: await protect(loginName, password) });
    } catch (error) {
      logError('saveLoginUser', error);
    }
  },

  /**
   * Stores a changed password, because a login with the old one would count as a wrong attempt. The change is valid
   * even if the device fails to store it.
   */
  async renewPassword(loginName: string, password: string): Promise<void> {
    await LoginDataCache.saveLoginUser(loginName, password);
    await new AccountDataStore()
      .saveAccountInfo(loginName, password)
      .catch((error: unknown) => logError('saveAccountInfo', error));
  },

  /** The saved names of the account with this name or phone number. */
  namesOf(name: string): string[] {
    const accounts = new AccountInfoCache();
    return Object.keys(LoginDataCache.getData<StoredUsers>(USERS, {})).filter((saved) => {
      const { loginName, phone } = accounts.getUserInfo(saved)?.accountInfo ?? {};
      return [saved, loginName, phone].includes(name);
    });
  },

  /** All names with which the current user has logged in here, such as the account name and the phone number. */
  ownNames(): string[] {
    const accounts = new AccountInfoCache();
    const isOwn = (name: string) => sameId(accounts.getUserInfo(name)?.qrnAccountId, storage.getUserId());
    const saved = Object.keys(LoginDataCache.getData<StoredUsers>(USERS, {}));
    return [...new Set([storage.getLoginUserName(), ...saved.filter(isOwn)])];
  },

  async removeSaveLoginUser(loginName: string): Promise<void> {
    try {
      await new AccountDataStore().forgetPassword(loginName);
      const { [loginName]: _, ...others } = await usersToKeep();
      LoginDataCache.setData(USERS, others);
      await removeSecret(secretName(loginName));
    } catch (error) {
      logError('removeSaveLoginUser', error);
    }
  },

  /** In the order in which the names were first saved. Entries that cannot be read are left out. */
  async loadLoginUsers(): Promise<LoginUser[]> {
    const users: LoginUser[] = [];
    for (const [username, value] of Object.entries(LoginDataCache.getData<StoredUsers>(USERS, {}))) {
      try {
        const password = value === PROTECTED ? await getSecret(secretName(username)) : fromHex(value);
        if (password !== null) users.push({ username, password });
      } catch (error) {
        logError('loadLoginUsers', error);
      }
    }
    return users;
  },
};
