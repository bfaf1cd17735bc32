import type { Id } from '../ids';
import type { UserInfo } from '../records';
import { BaseStorage } from './BaseStorage';

/** An account as the account caches store it. They decide how to protect its password. */
export type StoredAccount = unknown;

/** The current login, and the accounts that this device remembers. */
export class AccountStorage extends BaseStorage {
  /** The next keep-alive request of the enterprise level also reports the login. */
  didLogin = false;
  /** A login through an external account, which is passed to the login page. */
  loginTokenThird: string | undefined;
  loginTokenThirdSkip: boolean | undefined;
  loginAuth2CodeSuccess: boolean | undefined;
  /** Opened once as the first page after a single sign-on. */
  initPage: string | undefined;
  preview: unknown;
  filename: string | undefined;
  noHeader: boolean | undefined;
  unifiedPlatform: boolean | undefined;
  /** Base URL for secondary requests, instead of the server's own. */
  proxyServer: string | undefined;
  /** The user record that web modules receive. */
  currentUser: unknown;

  protected override identity(): string {
    return this.getUserId();
  }

  /** Returns a key that is different for each user of the device. */
  protected userKey(key: string): string {
    return `${key}_${this.getUserId()}`;
  }

  /** Whether another system opened the client, for a file or with its own login, which that system also ends. */
  get ssoMode(): boolean {
    if (this.preview) return true;
    return this.isLogin() && this.getItem('ssoToken') === this.getLoginToken();
  }
  saveSsoMode(): void {
    this.setItem('ssoToken', this.getLoginToken());
  }

  /** Whether the user still has to replace the initial password. Until then a restart leads to the login page. */
  get needsNewPassword(): boolean {
    return this.isLogin() && this.getItem('firstToken') === this.getLoginToken();
  }
  saveNeedsNewPassword(needs: boolean): void {
    this.setItem('firstToken', needs ? this.getLoginToken() : undefined);
  }

  /** An empty token means logged out. */
  saveLoginToken(token: string, accountId: Id = '0'): void {
    if (!token) this.loginAuth2CodeSuccess = undefined;
    // An expiry belongs to one token. A login stores it just before the token, while there is no token yet.
    const previous = this.getLoginToken();
    if (!token || (previous && previous !== token)) this.setItem('loginTokenExp', undefined, false);
    this.setItem('accountId', String(accountId), false);
    this.setItem('loginToken', token);
  }
  getLoginToken(): string {
    return this.getItem<string>('loginToken') ?? '';
  }
  isLogin(): boolean {
    return this.getLoginToken() !== '';
  }
  getUserId(): string {
    return this.getItem<string>('accountId') ?? '0';
  }

  /** Seconds since 1970. Undefined clears it. */
  saveLoginTokenExp(exp?: number | string): void {
    this.setItem('loginTokenExp', exp);
  }
  getLoginTokenExp(): number | string | undefined {
    return this.getItem('loginTokenExp');
  }
  /** True if the login has expired. */
  checkLoginTokenExp(): boolean {
    const exp = Number(this.getLoginTokenExp() ?? 0);
    return exp > 0 && exp * 1000 <= Date.now();
  }

  /** The user name to prefill on the login page. */
  saveLoginUserName(name: string): void {
    this.setItem('loginUserName', name);
  }
  getLoginUserName(): string {
    return this.getItem<string>('loginUserName') ?? '';
  }
  saveCurrentUsername(name: string): void {
    this.setItem('currentUsername', name);
  }

  saveUserInfo(info: UserInfo): void {
    this.setItem('userInfo', info);
  }
  loadUserInfo(): UserInfo | undefined {
    return this.getItem('userInfo');
  }

  /** The last token of an account, for a login without a network. */
  saveOfflineToken(token: string, accountId: Id): void {
    this.setItem(`offlineToken_${accountId}`, token);
  }
  getOfflineToken(accountId: Id): string | undefined {
    return this.getItem(`offlineToken_${accountId}`);
  }

  saveAccountInfo(name: string, value: StoredAccount): void {
    this.setItem(`account_${name}`, value);
  }
  getAccountInfo<T = StoredAccount>(name: string): T | undefined {
    return this.getItem<T>(`account_${name}`);
  }
  saveCurrentAccountInfo(name: string, value: StoredAccount): void {
    this.setItem('currentAccount', { key: name, value });
  }
  getCurrentAccountInfo<T = StoredAccount>(): { key: string; value: T } | undefined {
    return this.getItem('currentAccount');
  }
  saveAccountUserInfo(name: string, info: UserInfo): void {
    this.setItem(`accountUser_${name}`, info);
  }
  getAccountUserInfo(name: string): UserInfo | undefined {
    return this.getItem(`accountUser_${name}`);
  }

  /** Cached pages of a tenant's project list, to choose a project after a login without a network. */
  setProjectListByTenant(key: string, text: string): void {
    this.setItem(this.userKey(`projectList_${key}`), text);
  }
  getProjectListByTenant(key: string): string | undefined {
    return this.getItem(this.userKey(`projectList_${key}`));
  }

  /** "1" if the login page is switched to the supplier's own staff. */
  saveLoginInner(flag: string): void {
    this.setItem('loginInner', flag);
  }
  isLoginInner(): string | undefined {
    return this.getItem('loginInner');
  }

  /** False means that the user has accepted the privacy policy. */
  setPrivateDisabled(disabled: boolean): void {
    if (!disabled) this.setItem('privateAgreedEver', true, false);
    this.setItem('privateDisabled', disabled);
  }
  isPrivateDisabled(): boolean | undefined {
    return this.getItem('privateDisabled');
  }
  isPrivateAgreeEver(): boolean {
    return this.getItem<boolean>('privateAgreedEver') ?? false;
  }

  /** The session id of the usage events, for each server that receives them. */
  saveIOSessionId(base: string, id: string): void {
    this.setItem(`ioSession_${base}`, id);
  }
  getIOSessionId(base: string): string | undefined {
    return this.getItem(`ioSession_${base}`);
  }

  /** The push token that was last sent to the server. */
  setDeviceToken(token: string): void {
    this.setItem('deviceToken', token);
  }
  getDeviceToken(): string | undefined {
    return this.getItem('deviceToken');
  }
}
