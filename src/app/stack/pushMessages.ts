import { MESSAGE_TYPE_OPENURL } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { type PushMessage, PushNotification } from '#/services/push';
import { KeptLogin } from '#/services/session/confirmLogin';
import { changeTenantAndProject } from '#/services/tenant';
import { showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { exchangeCode, reloadRights } from '../signOn/exchangeCode';

export interface ParkedMessage {
  data: PushMessage;
  tenantId: Id;
}

/** A value of a query text. The senders of messages use an older encoding. */
export const findParameter = (text: string | undefined, name: string): string | null => {
  const value = new RegExp(`(^|&)${name}=([^&]*)(&|$)`).exec(text ?? '')?.[2];
  if (value === undefined) return null;
  return value.replace(/%u([0-9a-f]{4})|%([0-9a-f]{2})/gi, (_, wide, narrow) =>
    String.fromCharCode(Number.parseInt(wide ?? narrow, 16)),
  );
};

/** Finds the code in the parts of the address between its question marks. `order` says where to search first. */
const findCode = (address: string, order: number[]): string | null => {
  const pieces = address.split('?');
  return order.map((index) => findParameter(pieces[index], 'code')).find(Boolean) ?? null;
};

const withUserMessage = async (open: () => Promise<unknown>) => {
  try {
    await open();
  } catch (error) {
    showFailure((error instanceof Error && error.message) || t('无法切换到消息对应的租户或项目！'));
  }
};

/** Signs on with the code of a message, and opens the home page if `goesHome` is true. */
async function signOn(code: string, goesHome: boolean) {
  Toast.loading(`${t('加载中')}...`, 60);
  try {
    if (!(await exchangeCode(code))) {
      Toast.info(t('单点登录失败'), 2);
      return;
    }
  } catch (error) {
    if (error instanceof KeptLogin) return;
    logError('loginAuth2Code', error);
    Toast.info(t('登录失败'), 2);
    return;
  }
  storage.loginAuth2CodeSuccess = true;
  if (!storage.hasChoose()) {
    Toast.hide();
    storage.gotoHomeMain(storage.rootNav);
    return;
  }
  const hasRights = await reloadRights();
  // A new home page closes all notices, so open it before the result is shown.
  if (goesHome) storage.gotoHomePage(storage.rootNav);
  if (hasRights) Toast.hide();
  else Toast.info(`${t('获取权限失败')}, code: 002`, 1);
}

/**
 * Whether the message is about another project of the same tenant. Such a project is only visited, and the user returns
 * to their own one.
 */
const isInOtherProject = (tenantId: Id, projectId: Id | undefined): boolean =>
  Boolean(projectId) &&
  storage.hasChoose() &&
  storage.isCurrentTenant(tenantId) &&
  // The older home page opens no projects from the enterprise level, and says so.
  (storage.isNewArchitecture() || !storage.isEnterprisePortal()) &&
  // While the user visits a project, it is the current one, but not their own.
  (Boolean(storage.tempConfig) || !storage.isCurrentProject(projectId));

/** Blocks the page below meanwhile, because the new home page would close a form that the user opens there. */
const goToPlace: typeof changeTenantAndProject = async (...place) => {
  Toast.loading(`${t('加载中')}...`, 60);
  try {
    return await changeTenantAndProject(...place);
  } finally {
    Toast.hide();
  }
};

/**
 * Opens the target of a push message. A message for another tenant or project, or one that arrives over a deeper page,
 * is passed to `park`, which opens it once the home page is shown.
 */
export async function receivePush(
  message: PushMessage | undefined,
  tenantId: Id | undefined,
  park: (message: ParkedMessage) => void,
): Promise<void> {
  PushNotification.clearPushMessage();
  if (!message || !tenantId) {
    Toast.info(t('未知格式推送信息！'), 2);
    return;
  }
  const { messageType, openUrl } = message as PushMessage & { openUrl?: string };
  if (messageType === 'wakeApp' && openUrl) {
    const code = findCode(openUrl, [1, 0, 2]);
    if (code) {
      await signOn(code, code !== storage.getLoginToken());
      return;
    }
  }
  if (messageType === MESSAGE_TYPE_OPENURL) {
    const code = openUrl && findCode(openUrl, [0, 1, 2]);
    if (code && !(storage.isLogin() && storage.hasChoose())) await signOn(code, true);
    return;
  }
  if (!storage.isLogin()) {
    // Keep the message, so that it opens after the login.
    PushNotification.testPushMessage(message, tenantId);
    Toast.info(t('未登录，无法直接打开消息'), 2);
    return;
  }
  await withUserMessage(async () => {
    const needsHome = !isInOtherProject(tenantId, message.deptId) && (await goToPlace(tenantId, message.deptId));
    if (!needsHome && storage.currentRouteName === storage.initialRouteName && storage.rootNav) {
      await MessageOpener.openMessage(storage.rootNav, message, tenantId);
    } else {
      park({ data: message, tenantId });
    }
  });
}

export const openParked = ({ data, tenantId }: ParkedMessage) =>
  withUserMessage(() => MessageOpener.openMessage(storage.rootNav, data, tenantId));
