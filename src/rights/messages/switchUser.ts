import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { confirmLogin } from '#/services/session/confirmLogin';
import { LoginRefused, openSession } from '#/services/session/login';
import * as tenant from '#/services/tenant';
import { presentPlace } from '#/services/tenant/place';
import { NetWorkUtil } from '#/transport/network';
import { serverMessage } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';

type Done = (ok: boolean, text?: string) => void;

const reasonOf = (error: unknown): string => serverMessage(error, error instanceof Error ? error.message : '');

/** Switches to a tenant and one of its projects. The callback receives the result, and the reason for a failure. */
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

/** The user who is to be logged in, and the project to open. */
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
        await confirmLogin(user);
        // The previous user's place does not apply to the new user, and could block access to his own project.
        storage.resetData();
      },
    });
  } catch (error) {
    throw error instanceof LoginRefused ? error : new LoginRefused(serverMessage(error, t('登录失败')));
  }
};

/**
 * Logs another user in with a token and opens the home page of the project, which then executes `actionData`. If this
 * fails, nothing changes.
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
    const { isPresent } = presentPlace();
    await tenant.changeTenantAndProject(tenantId, projectId, true).catch((error: unknown) => {
      // The user may have logged out or entered another project meanwhile.
      if (isPresent()) goBack();
      throw error;
    });
  } catch (error) {
    logError('switchUserPage', error);
    Toast.hide();
    callback?.(false, reasonOf(error) || t('切换到项目失败，请检查相关配置'));
    return;
  }
  Toast.hide();
  storage.actionData = actionData;
  callback?.(true);
  // Without a project, the server's settings decide whether the project or the enterprise level opens.
  if (projectId) storage.savePortalType(storage.project);
  storage.gotoHomePage(navigation);
};
