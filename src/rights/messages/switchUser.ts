import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { askWhoseLogin } from '#/services/session/askWhoseLogin';
import { LoginRefused, openSession } from '#/services/session/login';
import * as tenant from '#/services/tenant';
import { NetWorkUtil } from '#/transport/network';
import { serverMessage } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';

type Done = (ok: boolean, text?: string) => void;

const reasonOf = (error: unknown): string => serverMessage(error, error instanceof Error ? error.message : '');

/** Goes to a tenant and to a project of it; the callback hears how it went, with the reason for a refusal. */
export const changeTenantAndProject = async (
  tenantId: Id,
  projectId: Id | null | undefined,
  callback: Done,
  force = false,
): Promise<void> => {
  try {
    await tenant.changeTenantAndProject(tenantId, projectId, force);
  } catch (error) {
    logError('切换失败', error);
    callback(false, reasonOf(error));
    return;
  }
  callback(true);
};

/** To whom the client is to belong, and where it is to stand then. */
interface UserSwitch {
  token?: string;
  tenantId?: Id;
  projectId?: Id | null;
}

const logIn = async (token: string): Promise<void> => {
  if (!(await NetWorkUtil.isNetWorkConnected())) throw new LoginRefused(t('暂无网络，请稍后重试'));
  try {
    await openSession(undefined, token, {
      onAccepted: async (user) => {
        await askWhoseLogin(user);
        // Where another user stood says nothing about this one, and may keep him from his own project.
        storage.resetData();
      },
    });
  } catch (error) {
    throw error instanceof LoginRefused ? error : new LoginRefused(serverMessage(error, t('登录失败')));
  }
};

/**
 * Logs another user in by his token and opens the home page of his project, which then carries out `actionData`. A
 * refusal leaves everything as it was.
 */
export const switchUserPage = async (
  actionData: unknown,
  navigation: MaybeNavigator,
  { token, tenantId, projectId }: UserSwitch,
  callback?: Done,
): Promise<void> => {
  if (!token || !tenantId) {
    callback?.(false, t('参数错误，必须提供用户和租户参数'));
    return;
  }
  storage.actionData = undefined;
  Toast.loading('', 20);
  const goBack = storage.rememberUser();
  try {
    if (token !== storage.getLoginToken()) await logIn(token);
    await tenant.changeTenantAndProject(tenantId, projectId, true);
  } catch (error) {
    logError('switchUserPage', error);
    goBack();
    Toast.hide();
    callback?.(false, reasonOf(error) || t('切换到项目失败，请检查相关配置'));
    return;
  }
  Toast.hide();
  storage.actionData = actionData;
  callback?.(true);
  // Without a project the service has decided on which level the user stands.
  if (projectId) storage.savePortalType(storage.project);
  storage.gotoHomePage(navigation);
};
