import { EditionConfig } from '#/core/edition';
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { type Id, sameId } from '#/core/ids';
import type { ActionRights, UserInfo, UserTenant } from '#/core/records';
import { storage } from '#/core/session';
import { aesDecrypt, aesEncrypt, toBase64 } from '#/platform/crypto';
import { send } from '#/platform/http';
import { isClientOffline } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { type JsonReply, type RequestOptions, requestHTML, requestJSON, requestSimple } from '#/transport/request';
import { forTenant, TENANT_HEADER } from '#/transport/tenantHeader';
import { loginSettings } from './loginSettings';

export { qxLogin } from './ticketLogin';

export interface LoginToken {
  access_token: string;
  /** Seconds since 1970; only the password login sends it. */
  exp?: number;
}

/** Answer to a request for a login code: "0" sent, "-1" locked with the remaining milliseconds in `message`. */
export interface CodeReply {
  code: string;
  message?: string;
}

/** Answer of the password functions; "200" or "0" is success, depending on the call. */
interface PasswordReply {
  code: string | number;
  message?: string;
}

export interface IdentityReply extends PasswordReply {
  success?: boolean;
  /** JSON text with `code` and `message`. */
  responseData?: string;
}

export interface Feedback {
  name: string;
  email: string;
  title: string;
  content: string;
}

const formHeaders = {
  'Content-Type': 'application/x-www-form-urlencoded',
  'X-Requested-With': 'XMLHttpRequest',
};

export const encrypt = (text: string): Promise<string> => aesEncrypt(text, loginSettings.cipherKey);

export const decrypt = (cipherText: string): Promise<string> => aesDecrypt(cipherText, loginSettings.cipherKey);

const credential = async (text: string) => toBase64(EditionConfig.isDES() ? await encrypt(text) : text);

/** The login page shows refusals itself. It also tries if the device reports no network. */
const beforeLogin: RequestOptions = { silent: true, isIot: true };

const tokenRequest = (values: Record<string, string>) =>
  requestJSON<LoginToken>(`/uaa/oauth/token?${query(values)}`, {
    kind: 'read',
    method: 'POST',
    headers: formHeaders,
    ...beforeLogin,
  });

export const normalToken = async (loginName: string, password: string) =>
  requestJSON<LoginToken>(
    `/uaa/oauth/token?${query({
      username: await credential(loginName),
      password: await credential(password),
      grant_type: 'password',
      encryptedType: 'A',
    })}`,
    {
      kind: 'read',
      method: 'POST',
      headers: {
        'X-Requested-With': 'XMLHttpRequest',
        'app-version': BASE_CONFIG.APP_VERSION || '0',
        'app-build': BASE_CONFIG.APP_BUILD_INFO || '',
        'app-date': BASE_CONFIG.BUILD_DATE || '0',
      },
      ...beforeLogin,
    },
  );

export const authToken = normalToken;

export const smsToken = (mobile: string, code: string) =>
  tokenRequest({ mobile, captchaCode: code, grant_type: 'sms' });

export const eamilToken = (email: string, code: string) =>
  tokenRequest({ email, captchaCode: code, grant_type: 'email' });

export const sendSms = (mobile: string) =>
  requestJSON<CodeReply>(`/uaa/user/sms/code?${query({ mobile, type: 'login' })}`, {
    ...beforeLogin,
    proof: 'verdict',
  });

export const sendEmail = (email: string) =>
  requestJSON<CodeReply>(`/uaa/user/email/code?${query({ email, type: 'login' })}`, {
    ...beforeLogin,
    proof: 'verdict',
  });

export const login = (loginName: string, password: string) => {
  const value = (text: string) => (EditionConfig.isBase64() ? toBase64(text) : text);
  return requestHTML('/uaa/login', {
    method: 'POST',
    body: query({ username: value(loginName), password: value(password) }),
    headers: formHeaders,
    credentials: 'include',
    silent: true,
  });
};

/** Exchanges an authorisation code or the token of another system for a login. */
export const loginAuth2Code = (token: string, options: RequestOptions = {}) =>
  requestJSON<UserInfo>(
    `/uaa/oauth/authorize?${query({
      client_id: 'client_id',
      redirect_uri: `${BASE_URL}/uaa/user/`,
      response_type: 'code',
      state: 'state',
      token,
    })}`,
    { credentials: 'include', isIot: true, ...options },
  );

/**
 * Renews the server's own session for the login token. Bypasses the request pipeline, whose headers must not be sent
 * here.
 */
export const refreshToken = () =>
  send({
    url: `${BASE_URL}/uaa/oauth/authorize?${query({
      client_id: 'client_id',
      redirect_uri: `${BASE_URL}/login`,
      response_type: 'code',
      state: 'state',
      token: storage.getLoginToken(),
    })}`,
    method: 'GET',
    credentials: 'include',
  });

/** Without a base, the request goes to the web page's own server. */
export const loginCookie = (base: string | null = null) =>
  requestSimple('/login', { method: 'GET', credentials: 'include', silent: true }, base ?? '');

export const uaaUserCookie = (base: string | null = null) =>
  requestJSON<UserInfo>('/uaa/user', { credentials: 'include', silent: true }, base ?? '');

export const loginOut = () => requestHTML('/logout', { method: 'GET', silent: true });

export const uaaLoginOut = (options: RequestOptions = {}) =>
  requestHTML('/uaa/logout', { method: 'GET', silent: true, ...options });

/** If the login is that of the app stores' reviewers, switches this session to the test server. */
export const loginTest = async (loginName: string, password: string): Promise<void> => {
  const { testLoginName, testLoginPassword, testServerUrl } = loginSettings;
  if (!testLoginName || loginName !== testLoginName || password !== testLoginPassword) return;
  storage.proxyServer = testServerUrl;
  await requestSimple(
    `/uaa/user/sms/code?${query({ mobile: loginName, type: 'login' })}`,
    { method: 'GET', headers: { test: 'loginTest' }, silent: true },
    testServerUrl,
  ).catch((error: unknown) => console.log('loginTest', String(error)));
};

/**
 * For a login. Sends no tenant, because the one that the device remembers may belong to another user, and asks the server
 * even if the last project is in offline mode.
 */
const duringLogin = { headers: { [TENANT_HEADER]: '0', 'x-tenant-id': '0' }, forceFetch: true };

/**
 * The account of the stored token, or of the token in the headers. A reply that the caller already has is returned as
 * it is.
 */
export const accountInfo = async (cached: JsonReply<UserInfo> | null = null, options: RequestOptions = {}) => {
  if (cached) return cached;
  if (isClientOffline()) return null;
  const headers = { ...duringLogin.headers, ...options.headers };
  return requestJSON<UserInfo>('/uaa/user', { ...duringLogin, ...options, headers });
};

export const getAvailableTenants = () => requestJSON<UserTenant[]>('/uaa/auths/availableTenants', duringLogin);

/** Each request names the tenant in a header, so this sends nothing. An empty tenant is refused. */
export const setCurrentTenant = async (tenantId: Id): Promise<Record<string, never>> => {
  if (!tenantId && !isClientOffline()) throw new Error('Invalid param');
  return {};
};

/** At the enterprise level, the request names no organisation. */
const ofOrganisation = (deptId?: Id | null) => {
  const text = query({ deptId: deptId && !sameId(deptId, storage.enterprise) ? deptId : null });
  return text && `?${text}`;
};

export const getModuleAuthTargets = async (
  deptId: Id | null = storage.enterprise,
  moduleCode?: string,
  tenantId: Id = '0',
  silent = false,
) => {
  if (!moduleCode) return null;
  const reply = await requestJSON<ActionRights[]>(
    `/uaa/auths/moduleAuthTargets/${encodeURIComponent(moduleCode)}${ofOrganisation(deptId)}`,
    // Offline, the rights from the last visit to this project are used, whichever project is the current one.
    { silent, kind: 'kept', projectId: deptId ?? undefined, ...forTenant(tenantId) },
  );
  return reply ?? null;
};

export const getModuleAvailableModules = (deptId: Id | null = storage.enterprise, tenantId: Id = '0') =>
  requestJSON<{ moduleCodes: string[] }>(`/uaa/auths/availableModules${ofOrganisation(deptId)}`, {
    projectId: deptId ?? undefined,
    ...forTenant(tenantId),
  });

/** Sends a silent request and returns the body of the reply. Returns null while offline. */
const ask = async <T>(path: string, options: RequestOptions = {}): Promise<T | null> => {
  if (isClientOffline()) return null;
  const reply = await requestJSON<T>(path, { silent: true, ...options });
  return reply?.data ?? null;
};

export const changePwd = (oldPassword: string, newPassword: string) =>
  ask<PasswordReply>('/uaa/user/password', {
    method: 'PUT',
    body: JSON.stringify({ oldPassword, newPassword }),
    credentials: 'include',
    // Also while the current project is in offline mode.
    forceFetch: true,
  });

/** The captcha picture, and the key that has to be sent back with the typed text. */
export const forgotCaptchaUrl = async () => {
  if (isClientOffline()) return null;
  const answer = await requestSimple('/uaa/user/password/forgot/captcha', { method: 'GET', silent: true });
  if (!answer) return null;
  return { uri: `data:image/*;base64,${await answer.base64()}`, signupKey: answer.headers['signup-key'] ?? '' };
};

export const forgotCheck = (identity: string) =>
  ask<PasswordReply>(`/uaa/user/password/forgot/check?${query({ identity })}`, { proof: 'verdict' });

export const forgotCode = (mobile: string, captcha: string, signupKey: string) =>
  ask<PasswordReply>(`/uaa/user/password/forgot/code?${query({ mobile, captcha, signupKey })}`, {
    isIot: true,
    proof: 'verdict',
  });

export const forgotCodeVerify = (mobile: string, verifyCode: string) =>
  ask<PasswordReply>(`/uaa/user/password/forgot/code/verify?${query({ mobile, verifyCode })}`, { proof: 'verdict' });

export const forgotReset = (mobile: string, code: string, newPassword: string) =>
  ask<PasswordReply>(
    `/uaa/user/password/forgot/reset?${query({
      mobile: toBase64(mobile),
      code: toBase64(code),
      pwd: toBase64(newPassword),
    })}`,
    { method: 'POST', proof: 'verdict' },
  );

/** Checks the sliding captcha's result for an account. */
export const captchaIdIdentity = async (validate: string, identity: string) => {
  const values = { identity, captchaId: loginSettings.captchaId, validate };
  const reply = await requestJSON<IdentityReply>(`/uaa/api/identity?${query(values)}`, {
    silent: true,
    proof: 'verdict',
  });
  return reply?.data ?? null;
};

export const feedbacks = async (body: Feedback) => {
  if (isClientOffline()) return null;
  return requestJSON<unknown>('/backend/feedbacks', { method: 'POST', body: JSON.stringify(body), silent: true });
};
