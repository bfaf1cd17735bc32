import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import type { AccountInfo, UserInfo } from '#/core/records';
import { storage } from '#/core/session';
import { isWebClient, platformName } from '#/platform/client';
import { OfflineStateUtil } from '#/transport/network';
import { isClientOffline, reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { type JsonReply, RequestError, serverMessage } from '#/transport/request';
import { onDeviceClock } from '#/transport/serverClock';
import { AccountInfoCache } from '../account/accountCache';
import * as api from '../account/api';
import { loginIo } from '../events';
import { PushNotification } from '../push';
import { findUserTenant, hasMenus, updateOrganisation } from '../tenant';
import { loadPortals } from '../tenant/portals';
import { forToken } from './forToken';
import { sendPendingLogouts } from './pendingLogouts';

/** How users prove their identity. */
export type LoginKind = 'password' | 'sms' | 'email' | 'ticket';

/** Where a login leads: to the home page, to the choice of tenant and project, or first to a new password. */
export type LoginOutcome = 'home' | 'choice' | 'newPassword';

/** A refused login, with the text for the user and the seconds for which it is shown. */
export class LoginRefused extends Error {
  name = 'LoginRefused';
  constructor(
    message: string = t('登录失败'),
    readonly seconds = 2,
  ) {
    super(message);
  }
}

const ATTEMPTS = 3;

/** Minutes and seconds as text. Empty if the server gives no time. */
export const lockTimeText = (milliseconds: number): string => {
  const seconds = Math.floor(milliseconds / 1000) || 0;
  const minutes = seconds > 60 ? Math.floor(seconds / 60) : 0;
  const rest = seconds - minutes * 60;
  return (minutes > 0 ? t('{{minutes}}分', { minutes }) : '') + (rest > 0 ? t('{{seconds}}秒', { seconds: rest }) : '');
};

const decoded = (text = ''): string => {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
};

/** Translates the server's refusal for the user. Any other error stays unchanged. */
const translateRefusal = (error: unknown): unknown => {
  if (!(error instanceof RequestError) || error.response?.status !== 401) return error;
  const message = serverMessage(error, '');
  if (message.includes('USER_PASSWORD_ERROR')) return new LoginRefused(t('账号或密码错误'));
  if (message.includes('USER_LOCKED')) {
    const time = lockTimeText(Number(message.split('USER_LOCKED_')[1]));
    return time ? new LoginRefused(t('账户已锁定，请{{time}}后重试！', { time }), 3) : new LoginRefused();
  }
  return new LoginRefused(decoded(message.split('error=')[1]) || undefined);
};

const requestToken = async (kind: LoginKind, userName: string, secret: string): Promise<api.LoginToken | undefined> => {
  if (kind === 'sms') return (await api.smsToken(userName, secret))?.data;
  if (kind === 'email') return (await api.eamilToken(userName, secret))?.data;
  if (kind === 'ticket') {
    const ticket = await api.qxLogin(userName, secret);
    return ticket ? { access_token: ticket } : undefined;
  }
  for (let attempt = 1; ; attempt++) {
    try {
      return (await api.normalToken(userName, secret))?.data;
    } catch (error) {
      const isBusy = error instanceof RequestError && error.response?.status === 504;
      if (!isBusy || attempt === ATTEMPTS) throw error;
    }
  }
};

const saveUser = (userName: string, user: UserInfo): void => {
  const last = storage.loadUserInfo();
  // A notification that the last user has tapped after the logout opens at the next login, but only at their own.
  if (last && !sameId(last.qrnAccountId, user.qrnAccountId)) PushNotification.clearPushMessage();
  storage.saveUserInfo(user);
  new AccountInfoCache().saveUserInfo(userName, user);
};

/** Some accounts come without their tenants, which are then loaded separately. */
const withTenants = async (user: UserInfo): Promise<UserInfo> => {
  if (!user.accountInfo || user.accountInfo.userTenants?.length) return user;
  const userTenants = (await api.getAvailableTenants())?.data;
  return userTenants?.length ? { ...user, accountInfo: { ...user.accountInfo, userTenants } } : user;
};

/** The tenant that this device remembers may be another user's, so each login uses its own membership in it. */
const applyMembership = (): boolean => {
  const tenantId = storage.getTenantId();
  const membership = findUserTenant(tenantId);
  if (!membership) {
    storage.forgetTenant();
    return false;
  }
  storage.saveTenant(membership.id);
  const qrnUpldateTime = new Date().toLocaleString();
  storage.saveTenantInfo(JSON.stringify({ value: { ...membership, qrnUpldateTime } }));
  return true;
};

const renewTenant = async (): Promise<boolean> => {
  if (!applyMembership()) return false;
  updateOrganisation();
  await loadPortals(storage.getTenantId()).catch((error: unknown) => logError('/app/portals', error));
  return true;
};

const reportLogin = ({ loginName, name }: AccountInfo): void => {
  const props = { username: loginName, name, plat: 'MOBILE_SYSTEM', platType: platformName } as const;
  loginIo({ username: loginName, props });
};

/** `reply` is set if the login has already returned the account. */
interface SessionOptions {
  reply?: JsonReply<UserInfo>;
  exp?: number;
  /** The user has typed a password and can therefore replace an initial one. */
  knowsPassword?: boolean;
  /**
   * Runs when the server has accepted the token, before the session changes. If it rejects, the session stays as it is.
   */
  onAccepted?: (user: UserInfo) => Promise<void> | void;
}

/**
 * The account of a token. The request uses only this token, so the current login stays valid until the new one is
 * accepted.
 */
export const accountOf = async (token: string, reply?: JsonReply<UserInfo>): Promise<UserInfo> => {
  try {
    const answer = (await api.accountInfo(reply, { silent: true, ...forToken(token) }))?.data;
    if (answer?.accountInfo && !answer.err) return answer;
  } catch (error) {
    if (!(error instanceof RequestError && error.needLogin)) throw error;
  }
  throw new LoginRefused();
};

/**
 * Opens the session of a login token and returns where it leads. If this fails, the previous session is restored, so
 * that an old link does not end another login.
 */
export const openSession = async (
  userName: string | undefined,
  token: string,
  { reply, exp, knowsPassword, onAccepted }: SessionOptions = {},
): Promise<LoginOutcome> => {
  const answer = await accountOf(token, reply);
  const goBack = storage.rememberUser();
  try {
    await onAccepted?.(answer);
    const accountId = answer.qrnAccountId ?? '0';
    const name = userName || answer.username || answer.name || answer.accountInfo?.loginName || '';
    storage.saveLoginToken(token, accountId);
    storage.saveLoginTokenExp(onDeviceClock(exp));
    storage.saveOfflineToken(token, accountId);
    storage.saveLoginUserName(name);
    storage.lastUpdataData = 0;
    const user = await withTenants(answer);
    saveUser(name, user);
    const isBack = storage.hasChoose() && (await renewTenant());
    if (answer.accountInfo) reportLogin(answer.accountInfo);
    void sendPendingLogouts();
    if (knowsPassword && EditionConfig.resetDefaultPassword() && user.initPassword) return 'newPassword';
    return isBack ? 'home' : 'choice';
  } catch (error) {
    goBack();
    throw error instanceof RequestError && error.needLogin ? new LoginRefused() : error;
  }
};

/**
 * Offline, only a project with stored menus can open. If the current one has none for this user, a recent one that has
 * them is selected.
 */
const selectStoredProject = (): void => {
  const own = hasMenus() ? undefined : storage.getProjectRecentList().find(({ id }) => hasMenus(id));
  if (!own) return;
  storage.savePortalType(storage.project);
  storage.saveProject(own.id, own.name);
};

/** Without the server, only users who have logged in here before can log in. */
const loginOffline = async (userName: string, password: string): Promise<LoginOutcome> => {
  const accounts = new AccountInfoCache();
  const user = accounts.getUserInfo(userName);
  const accountId = user?.accountInfo?.qrnAccountId;
  const token = accountId && storage.getOfflineToken(accountId);
  if (!token || !(await accounts.checkAccountInfo(userName, password))) throw new LoginRefused();
  storage.saveLoginToken(token, accountId);
  storage.saveLoginUserName(userName);
  saveUser(userName, user);
  if (!storage.hasChoose() || !applyMembership()) return 'choice';
  selectStoredProject();
  updateOrganisation();
  return 'home';
};

/** Logs a user in. Rejects with `LoginRefused` if the server refuses, and with another error if it does not answer. */
export const loginUser = async (
  userName: string,
  secret: string,
  kind: LoginKind = 'password',
): Promise<LoginOutcome> => {
  if (EditionConfig.needLoginTest()) api.loginTest(userName, secret);
  if (!isWebClient()) OfflineStateUtil.setUserName(userName);
  if (isClientOffline()) return loginOffline(userName, secret);
  let token: api.LoginToken | undefined;
  try {
    token = await requestToken(kind, userName, secret);
  } catch (error) {
    const isKnown = kind === 'password' && new AccountInfoCache().getUserInfo(userName);
    if (isKnown && isUnanswered(error) && !reachesServer()) return loginOffline(userName, secret);
    throw translateRefusal(error);
  }
  if (!token?.access_token) throw new LoginRefused();
  const knowsPassword = kind === 'password' || kind === 'ticket';
  const outcome = await openSession(userName, token.access_token, { exp: token.exp, knowsPassword });
  // An initial password is not stored, because the user is about to replace it.
  if (outcome !== 'newPassword' && knowsPassword) {
    // This is slow on purpose, and the home page need not wait for it.
    const remembered = new AccountInfoCache().saveAccountInfo(userName, secret);
    remembered.catch((error: unknown) => logError('saveAccountInfo', error));
  }
  return outcome;
};
