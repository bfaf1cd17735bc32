import { BASE_URL } from '#/core/env';
import { receivesLogin } from '#/core/hosts';
import { t } from '#/core/i18n';
import { pushOutOpenData } from '#/core/kept/localValues';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { isFramed, pageAddress } from '#/platform/window/page';
import { loadPageRights } from '#/rights/pageRights';
import * as account from '#/services/account';
import { confirmLinkLogin, KeptLogin, nameOf } from '#/services/session/confirmLogin';
import { accountOf, LoginRefused, openSession } from '#/services/session/login';
import { changeTenantAndProject } from '#/services/tenant';
import { isUnanswered, RequestError } from '#/transport/RequestError';
import { Toast } from '#/widgets/overlay/Toast';
import { exchangeCode, reloadRights, type SignedOnUser } from './exchangeCode';
import { captureLaunchQuery, clearLaunchQuery, getQueryString } from './launchQuery';
import { linkedItem, linkedPage } from './linkedItem';

class SignOnFailed extends Error {}

const failed = (reason: string, cause?: unknown) => new SignOnFailed(`${t('单点登录失败')}${reason}`, { cause });

/** Whether the server could not check the link, so that it can be tried again. */
const isTemporary = (error: unknown): boolean => {
  if (error instanceof RequestError && error.response) return error.response.status >= 500;
  return isUnanswered(error) || (error instanceof Error && isTemporary(error.cause));
};

const messageOf = (error: unknown) => (error instanceof Error && error.message) || 'loginByToken failure';

/**
 * Resets the session if the link leads out of the enterprise level, or from a project into it, because such a change is
 * not possible.
 */
const matchPortal = (tenantId?: string | null, projectId?: string | null) => {
  const isEnterprise = storage.isEnterprisePortal();
  const leavesTenant = isEnterprise && Boolean(tenantId) && !storage.isCurrentTenant(tenantId);
  if (leavesTenant || isEnterprise === Boolean(projectId)) storage.resetData();
};

const openLinkSession = (token: string, tenantId?: string | null, projectId?: string | null) =>
  openSession(undefined, token, {
    onAccepted: async (user) => {
      await confirmLinkLogin(user);
      matchPortal(tenantId, projectId);
    },
  });

const byToken = async (): Promise<void> => {
  const [tenantId, projectId, token, item] = ['t', 'p', 'c', 'o'].map(getQueryString);
  clearLaunchQuery();
  if (!tenantId || !token) throw failed(', no token or tenantId');
  const hadLogin = storage.isLogin();
  const goBack = storage.rememberUser();
  await openLinkSession(token, tenantId, projectId).catch((error: unknown) => {
    throw error instanceof LoginRefused && !(error instanceof KeptLogin) ? failed(', token invalid') : error;
  });
  try {
    await changeTenantAndProject(tenantId, projectId, true);
  } catch (error) {
    logError('单点登录失败, 切换租户项目失败', error);
    if (hadLogin) goBack();
    throw failed(', switch tenant and project failure', error);
  }
  if (item) {
    pushOutOpenData({ projectId: projectId ?? undefined, tenantId, replaceMode: true, ...linkedItem(item) });
    storage.initPage = 'JumpLoadingPage';
  }
  storage.loginAuth2CodeSuccess = true;
};

const byCookie = async (): Promise<void> => {
  const server = getQueryString('server');
  clearLaunchQuery();
  await account.loginCookie(server);
  const reply = await account.uaaUserCookie();
  const user: SignedOnUser | undefined = reply?.data;
  await openSession(user?.username, user?.token ?? 'cookie_token', { reply, onAccepted: confirmLinkLogin });
  storage.loginAuth2CodeSuccess = true;
};

const withHost = (address: string): string => {
  try {
    return new URL(address, pageAddress()?.origin).href;
  } catch {
    return address;
  }
};

const preview = async (): Promise<void> => {
  const url = getQueryString('url');
  if (!url) return;
  const address = withHost(url);
  storage.preview = address;
  // Foreign pages must not choose the title above them.
  storage.filename = (receivesLogin(address) && getQueryString('filename')) || undefined;
  // A file from the client's own address could imitate the login page if it filled the whole window.
  const isAlone = !isFramed() && !address.startsWith(`${BASE_URL}/lib/`);
  storage.noHeader = !isAlone && getQueryString('noHeader') !== null;
};

const byAuthenticatedUser = async (): Promise<void> => {
  const [token, projectId, tenantId, timestamp, page] = ['token', 'projectId', 'tenantId', 'timestamp', 'page'].map(
    getQueryString,
  );
  clearLaunchQuery();
  if (!token || !timestamp) throw failed('');
  await openLinkSession(token, tenantId, projectId);
  storage.loginAuth2CodeSuccess = true;
  if (!tenantId) return;
  try {
    await changeTenantAndProject(tenantId, projectId, true);
  } catch (error) {
    logError('单点登录失败, 切换租户项目失败', error);
  }
  const first = linkedPage(page ?? '');
  storage.initPage = first;
  if (first) await loadPageRights(first).catch((error) => logError('rights on the first page', error));
};

const byCode = async (): Promise<void> => {
  const code = getQueryString('token') || getQueryString('code');
  clearLaunchQuery();
  if (!code) throw failed(', no token or code');
  if (!(await exchangeCode(code))) throw failed(', auth2 code failure');
  if (!storage.hasChoose()) {
    storage.loginAuth2CodeSuccess = true;
    return;
  }
  if (!(await reloadRights())) throw failed(`, ${t('获取权限失败')}`);
};

const modes: Record<string, () => Promise<void>> = {
  token: byToken,
  cookie: byCookie,
  preview,
  authenticated: byAuthenticatedUser,
  oauth: byCode,
};

/**
 * A link with only a token logs in. If the link names an item, the item opens for the user who is logged in, or will
 * be. Then the token only says for whom the link was made.
 */
const byPlainToken = async (token: string): Promise<boolean> => {
  const item = getQueryString('openDataString');
  clearLaunchQuery();
  if (item) {
    try {
      const linked = linkedItem(item);
      const user = await accountOf(token);
      pushOutOpenData({ ...linked, owner: { id: user.qrnAccountId ?? '0', name: nameOf(user) } });
    } catch (error) {
      throw failed(` 3, ${messageOf(error)}`, error);
    }
    return false;
  }
  try {
    await openSession(undefined, token, { onAccepted: confirmLinkLogin });
  } catch (error) {
    throw error instanceof KeptLogin ? error : failed(` 2, ${messageOf(error)}`, error);
  }
  storage.loginAuth2CodeSuccess = true;
  return true;
};

const signOnByMode = async (): Promise<boolean> => {
  const signOn = modes[getQueryString('sso') ?? ''];
  if (signOn) {
    await signOn();
    // A preview does not change the user's existing login.
    return signOn !== preview;
  }
  const token = getQueryString('token');
  return token ? byPlainToken(token) : false;
};

/** Signs on with the data in the address. For the result see `testSSO`. */
export const signOnByLink = async (): Promise<boolean> => {
  const restoreQuery = captureLaunchQuery();
  const isUnknown = !storage.getLoginUserName();
  try {
    const isSignedOn = await signOnByMode();
    // If nobody was asked, at least tell the user which account is used.
    if (isSignedOn && isUnknown) Toast.aside(t('已登录为{{name}}', { name: nameOf(storage.loadUserInfo()) }));
    return isSignedOn;
  } catch (error) {
    if (error instanceof KeptLogin) return false;
    logError('testSSO', error);
    // Allows "重新加载" to try the sign-on again.
    if (isTemporary(error)) restoreQuery();
    throw error instanceof SignOnFailed ? error : failed(`, ${messageOf(error)}`);
  } finally {
    Toast.hide();
  }
};
