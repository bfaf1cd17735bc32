import type { Id } from '#/core/ids';
import type { Project, UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { hashPassword, randomBytes } from '#/platform/crypto';
import { getSecret, removeSecret, setSecret } from '#/platform/storage/secrets';
import type { Page } from '#/transport/ask';
import type { JsonReply } from '#/transport/request';

interface CurrentAccount {
  /** Login name. */
  key: string;
  /** Password; empty in the web edition, which has no protected store. */
  value: string;
}

const CURRENT_PASSWORD = 'currentAccount';

/** Checks a password without storing it. Earlier versions stored the password itself in its place. */
interface Verifier {
  salt: string;
  hash: string;
}

const newSalt = (): string => Array.from(randomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');

const makeVerifier = async (password: string): Promise<Verifier> => {
  const salt = newSalt();
  return { salt, hash: await hashPassword(password, salt) };
};

/** The records that let a user log in while the client is offline. */
export class AccountDataStore {
  update(key: string, text: string | null | undefined): void {
    if (text) storage.setProjectListByTenant(key, text);
  }

  query(key: string): string | undefined {
    return storage.getProjectListByTenant(key);
  }

  async saveAccountInfo(loginName: string, password: string): Promise<void> {
    storage.saveAccountInfo(loginName, await makeVerifier(password));
    if (!isWebClient()) await setSecret(CURRENT_PASSWORD, password);
    storage.saveCurrentAccountInfo(loginName, '');
  }

  async getCurrentAccountInfo(): Promise<CurrentAccount | undefined> {
    const account = storage.getCurrentAccountInfo();
    if (!account) return undefined;
    return { key: account.key, value: isWebClient() ? '' : ((await getSecret(CURRENT_PASSWORD)) ?? '') };
  }

  /** Removes the password that the login page would fill in for this account. */
  async forgetPassword(loginName: string): Promise<void> {
    if (storage.getCurrentAccountInfo()?.key !== loginName) return;
    storage.removeItem('currentAccount');
    await removeSecret(CURRENT_PASSWORD);
  }

  async checkAccountInfo(loginName: string, password: string): Promise<boolean> {
    const stored = storage.getAccountInfo<Verifier | string>(loginName);
    if (!stored || !password) return false;
    if (typeof stored !== 'string') return stored.hash === (await hashPassword(password, stored.salt));
    if (stored !== password) return false;
    storage.saveAccountInfo(loginName, await makeVerifier(password));
    return true;
  }

  saveUserInfo(key: string, info: UserInfo): void {
    storage.saveAccountUserInfo(key, info);
  }

  getUserInfo(key: string): UserInfo | undefined {
    return storage.getAccountUserInfo(key);
  }
}

export class AccountInfoCache {
  protected readonly userHandler = new AccountDataStore();

  getCurrentAccountInfo(): Promise<CurrentAccount | undefined> {
    return this.userHandler.getCurrentAccountInfo();
  }

  saveAccountInfo(loginName: string, password: string): Promise<void> {
    return this.userHandler.saveAccountInfo(loginName, password);
  }

  checkAccountInfo(loginName: string, password: string): Promise<boolean> {
    return this.userHandler.checkAccountInfo(loginName, password);
  }

  saveUserInfo(loginName: string, info: UserInfo): void {
    this.userHandler.saveUserInfo(`${loginName}_user`, info);
  }

  getUserInfo(loginName: string): UserInfo | undefined {
    return this.userHandler.getUserInfo(`${loginName}_user`);
  }

  /** A page of the tenant's projects as it was last downloaded. */
  async getProjectList(tenantId: Id, page = 0): Promise<JsonReply<Page<Project>> | null> {
    const text = this.userHandler.query(`${tenantId}_${page}`);
    return text ? JSON.parse(text) : null;
  }

  async downloadProjectInfo(_tenantId?: Id): Promise<void> {
    // The subclass does this, because it may use the tenant service.
  }

  clear(): void {
    // The records stay as long as the app is installed.
  }
}
