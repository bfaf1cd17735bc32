import type { Id } from '../ids';
import type { UserInfo } from '../records';
import { BaseStorage } from './BaseStorage';

/** An account record as the account caches store it; they decide how a password is protected in it. */
export type StoredAccount = unknown;

/** Who is logged in, and which accounts this device remembers. */
export class AccountStorage extends BaseStorage {
  /** The next keep-alive of the enterprise level also reports the login. */
  didLogin = false;
  /** A login through an outside account, handed to the login page. */
  loginTokenThird: string | undefined;
  loginTokenThirdSkip: boolean | undefined;
  loginAuth2CodeSuccess: boolean | undefined;
  /** Opened once as the first page after a sign-on. */
  initPage: string | undefined;
  preview: unknown;
  filename: string | undefined;
  noHeader: boolean | undefined;
  unifiedPlatform: boolean | undefined;
  /** Base address for secondary requests in place of the server's own. */
  proxyServer: string | undefined;
  /** The user record that web modules receive. */
  currentUser: unknown;

  protected override identity(): string {
    return this.getUserId();
  }

  /** A key that keeps the users of one device apart. */
  protected userKey(key: string): string {
    return `${key}_${this.getUserId()}`;
  }

  /** Another system has opened the client, for a file or with the present login, which it then also ends. */
  get ssoMode(): boolean {
    if (this.preview) return true;
    return this.isLogin() && this.getItem('ssoToken') === this.getLoginToken();
  }
  saveSsoMode(): void {
    this.setItem('ssoToken', this.getLoginToken());
  }

  /** The user has yet to replace the password that he was handed: until then a restart leads to the login page. */
  get needsNewPassword(): boolean {
    return this.isLogin() && this.getItem('firstToken') === this.getLoginToken();
  }
  saveNeedsNewPassword(needs: boolean): void {
    this.setItem('firstToken', needs ? this.getLoginToken() : undefined);
  }

  /** An empty token means logged out. */
  saveLoginToken(token: string, accountId: Id = '0'): void {
    if (!token) this.loginAuth2CodeSuccess = undefined;
    // An expiry belongs to one token. A login stores it just before the token, while there is none yet.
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

  /** Seconds since 1970; none clears it. */
  saveLoginTokenExp(exp?: number | string): void {
    this.setItem('loginTokenExp', exp);
  }
  getLoginTokenExp(): number | string | undefined {
    return this.getItem('loginTokenExp');
  }
  /** Whether the login has expired. */
  checkLoginTokenExp(): boolean {
    const exp = Number(this.getLoginTokenExp() ?? 0);
    return exp > 0 && exp * 1000 <= Date.now();
  }

  /** Prefills the login page. */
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

  /** The last token of an account, for a login without network. */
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

  /** Pages of a tenant's projects, for the choice of a project after a login without network. */
  setProjectListByTenant(key: string, text: string): void {
    this.setItem(this.userKey(`projectList_${key}`), text);
  }
  getProjectListByTenant(key: string): string | undefined {
    return this.getItem(this.userKey(`projectList_${key}`));
  }

  /** "1" while the login page's switch for the supplier's own staff is on. */
  saveLoginInner(flag: string): void {
    this.setItem('loginInner', flag);
  }
  isLoginInner(): string | undefined {
    return this.getItem('loginInner');
  }

  /** False means that the user has agreed to the privacy policy. */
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

  /** One session of the usage events per server that receives them. */
  saveIOSessionId(base: string, id: string): void {
    this.setItem(`ioSession_${base}`, id);
  }
  getIOSessionId(base: string): string | undefined {
    return this.getItem(`ioSession_${base}`);
  }

  /** The push token that the server knows. */
  setDeviceToken(token: string): void {
    this.setItem('deviceToken', token);
  }
  getDeviceToken(): string | undefined {
    return this.getItem('deviceToken');
  }
}
