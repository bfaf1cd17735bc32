import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { isUndecided } from '#/transport/RequestError';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { initData, isRefused, isSent, isSentAutomatically, TaskItemStates, TaskManager } from '../projectQueues';
import { allowOffline } from '../projectState';
import { sendForms } from '../waitingForms/sendForms';
import type { Rights } from './rights';

/** In milliseconds. The home page is drawn first. */
const DELAY = 1000;

const title = () => t('离线数据同步提示');

/** If the forms cannot be read, the user must not think that there are none. */
const readForms = () =>
  TaskManager.formDataTaskQueue().catch((error) => {
    ActionModal.alertTip(title(), t('设备上的离线单据无法读取，请重启应用后重试，请勿清除应用数据'));
    throw error;
  });

const remind = async (): Promise<void> => {
  const queue = await readForms();
  queue.sendChangedNotice();
  if (worksOffline()) return;
  const failed = queue.taskItems.filter(isRefused).length;
  const pending = queue.taskItems.filter(
    (form) => !isSent(form) && !isRefused(form) && !isSentAutomatically(form),
  ).length;
  if (failed) {
    ActionModal.alertTip(title(), t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count: failed }));
  } else if (pending) {
    const send = () => void sendForms(TaskItemStates.formPending).catch((error) => logError('offline forms', error));
    const question = t('您有{{count}}条离线单据未同步, 是否立即同步', { count: pending });
    ActionModal.alertConfirm(title(), question, { text: t('否') }, { text: t('是'), onPress: send });
  }
  initData(false);
};

/** Set while it is unknown whether the user may work offline in the current project. */
let unanswered: Rights | undefined;

const askAgain = keepTrying('the right to work offline', async () => {
  const rights = unanswered;
  unanswered = undefined;
  if (rights) await init(rights);
});

const mayWorkOffline = async (rights: Rights): Promise<boolean> => {
  unanswered = undefined;
  await askAgain.begin();
  try {
    return await rights.hasOfflineModule();
  } catch (error) {
    if (isUndecided(error)) {
      unanswered = rights;
      if (reachesServer()) askAgain.later();
    }
    throw error;
  }
};

let latestCall = 0;

/**
 * Call this after a project was entered. It informs the pages about the queues and reminds the user of waiting forms.
 * After several calls, only the latest one does.
 */
export const init = async (rights: Rights): Promise<void> => {
  // The enterprise portal has no offline mode.
  if (isWebClient() || storage.isEnterprisePortal()) return;
  const { isPresent } = presentPlace();
  const call = ++latestCall;
  const isAllowed = await mayWorkOffline(rights);
  if (!isPresent()) return;
  allowOffline(isAllowed);
  if (!isAllowed) return;
  setTimeout(() => {
    if (isPresent() && call === latestCall) remind().catch((error) => logError('offline forms', error));
  }, DELAY);
};
