import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import * as account from '#/services/account';
import { type OutOpenData, pushOutOpenData } from '#/services/localValues';
import { LoginRefused, openSession } from '#/services/session/login';
import { changeTenantAndProject } from '#/services/tenant';
import { exchangeCode, reloadRights, type SignedOnUser } from './exchangeCode';
import { clearLaunchQuery, getQueryString } from './launchQuery';

class SignOnFailed extends Error {}

const failed = (reason: string) => new SignOnFailed(`${t('单点登录失败')}${reason}`);

const messageOf = (error: unknown) => (error instanceof Error && error.message) || 'loginByToken failure';

/** The enterprise level cannot be left for a project or another tenant, nor entered from a project: begin anew. */
const matchPortal = (tenantId?: string | null, projectId?: string | null) => {
  const isEnterprise = storage.isEnterprisePortal();
  const leavesTenant = isEnterprise && Boolean(tenantId) && !storage.isCurrentTenant(tenantId);
  if (leavesTenant || isEnterprise === Boolean(projectId)) storage.resetData();
};

const parseItem = (text: string): OutOpenData => {
  const item: unknown = JSON.parse(text);
  if (typeof item !== 'object' || item === null) throw new SyntaxError(t('打开参数无效'));
  return { ...item };
};

const byToken = async (): Promise<void> => {
  const [tenantId, projectId, token, item] = ['t', 'p', 'c', 'o'].map(getQueryString);
  clearLaunchQuery();
  if (!tenantId || !token) throw failed(', no token or tenantId');
  const hadLogin = storage.isLogin();
  const goBack = storage.rememberUser();
  await openSession(undefined, token, { onAccepted: () => matchPortal(tenantId, projectId) }).catch(
    (error: unknown) => {
      throw error instanceof LoginRefused ? failed(', token invalid') : error;
    },
  );
  try {
    await changeTenantAndProject(tenantId, projectId, true);
  } catch (error) {
    logError('单点登录失败, 切换租户项目失败', error);
    if (hadLogin) goBack();
    throw failed(', switch tenant and project failure');
  }
  if (item) {
    pushOutOpenData({ projectId: projectId ?? undefined, tenantId, replaceMode: true, ...parseItem(item) });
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
  await openSession(user?.username, user?.token ?? 'cookie_token', { reply });
  storage.loginAuth2CodeSuccess = true;
};

const preview = async (): Promise<void> => {
  storage.preview = getQueryString('url');
  storage.filename = getQueryString('filename') ?? undefined;
  storage.noHeader = getQueryString('noHeader') !== null;
};

const byAuthenticatedUser = async (): Promise<void> => {
  const [token, projectId, tenantId, timestamp, page] = ['token', 'projectId', 'tenantId', 'timestamp', 'page'].map(
    getQueryString,
  );
  clearLaunchQuery();
  if (!token || !timestamp) throw failed('');
  await openSession(undefined, token, { onAccepted: () => matchPortal(tenantId, projectId) });
  storage.loginAuth2CodeSuccess = true;
  if (!tenantId) return;
  try {
    await changeTenantAndProject(tenantId, projectId, true);
  } catch (error) {
    logError('单点登录失败, 切换租户项目失败', error);
  }
  storage.initPage = page ?? undefined;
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

/** A link with nothing but a token logs in; one that names an item opens it for the user who is logged in already. */
const byPlainToken = async (token: string): Promise<boolean> => {
  const item = getQueryString('openDataString');
  clearLaunchQuery();
  if (item) {
    try {
      pushOutOpenData(parseItem(item));
    } catch (error) {
      throw failed(` 3, ${messageOf(error)}`);
    }
    return false;
  }
  try {
    await openSession(undefined, token);
  } catch (error) {
    throw failed(` 2, ${messageOf(error)}`);
  }
  storage.loginAuth2CodeSuccess = true;
  return true;
};

/**
 * Signs on as the address asks with which another system opened the client. True when that system now also ends the
 * session; a refusal rejects with the text for the error page.
 */
export const testSSO = async (): Promise<boolean> => {
  if (storage.loginTokenThirdSkip) return false;
  storage.unifiedPlatform = getQueryString('u') === '1';
  const signOn = modes[getQueryString('sso') ?? ''];
  if (signOn) {
    await signOn().catch((error: unknown) => {
      throw error instanceof SignOnFailed ? error : failed(`, ${messageOf(error)}`);
    });
    return true;
  }
  const token = getQueryString('token');
  return token ? byPlainToken(token) : false;
};
