import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { md5 } from '#/platform/crypto';
import { getSecret, removeSecret, setSecret } from '#/platform/secrets';

export interface LoginUser {
  username: string;
  /** Empty in the web edition, which has no protected store. */
  password: string;
}

/** Stands in the session for a password that the protected store holds. */
const PROTECTED = 'protected';
const USERS = '_users';
const TENANT = '_LoginData';

const secretName = (loginName: string) => `login_${md5(loginName)}`;

/** Earlier versions kept the password's UTF-8 bytes as hexadecimal text. */
const fromHex = (text: string): string => decodeURIComponent(text.replace(/../g, '%$&'));

const keep = async (loginName: string, password: string): Promise<string> => {
  if (isWebClient()) return '';
  await setSecret(secretName(loginName), password);
  return PROTECTED;
};

/** The logins that the login page offers; kept beside all tenants, since nobody is logged in yet. */
export class LoginDataCache {
  static setData(key: string, value: unknown): void {
    const config = storage.loadLocalConfig(TENANT, false);
    const userDataCache = { ...config?.userDataCache, [key]: value };
    storage.saveLocalConfig({ ...config, userDataCache }, TENANT, false);
  }

  static getData<T>(key: string, defaultValue: T): T {
    return (storage.loadLocalConfig(TENANT, false)?.userDataCache?.[key] as T) || defaultValue;
  }

  /** The stored users as they are written back: what an earlier version left readable is protected now. */
  private static async usersToKeep(): Promise<Record<string, string>> {
    const users: Record<string, string> = {};
    for (const { username, password } of await LoginDataCache.loadLoginUsers()) {
      users[username] = await keep(username, password);
    }
    return users;
  }

  static async saveLoginUser(loginName: string, password: string): Promise<void> {
    if (!loginName || !password) return;
    try {
      const users = await LoginDataCache.usersToKeep();
      LoginDataCache.setData(USERS, { ...users, [loginName]: await keep(loginName, password) });
    } catch (error) {
      console.log('saveLoginUser', String(error));
    }
  }

  static async removeSaveLoginUser(loginName: string): Promise<void> {
    try {
      const { [loginName]: _, ...others } = await LoginDataCache.usersToKeep();
      LoginDataCache.setData(USERS, others);
      await removeSecret(secretName(loginName));
    } catch (error) {
      console.log('removeSaveLoginUser', String(error));
    }
  }

  /** In the order in which the names were first saved; an entry that cannot be read is left out. */
  static async loadLoginUsers(): Promise<LoginUser[]> {
    const users: LoginUser[] = [];
    for (const [username, value] of Object.entries(LoginDataCache.getData<Record<string, string>>(USERS, {}))) {
      try {
        const password = value === PROTECTED ? await getSecret(secretName(username)) : fromHex(value);
        if (password !== null) users.push({ username, password });
      } catch (error) {
        console.log('loadLoginUsers', String(error));
      }
    }
    return users;
  }
}
