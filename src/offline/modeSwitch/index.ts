import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isOfflineModal } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { cachePath } from '../dataFolders';
import { hasCopy, TaskManager } from '../projectQueues';
import { changeOfflineModal, changeOfflineModalInner, confirmAction, goOffline, hasBasicData } from './changeMode';
import { readCacheData, writeCacheData } from './localCache';
import { onOfflinePress } from './openOffline';
import { init } from './remindOfForms';

export { modeSwitchSlots } from './openOffline';

/** Switches projects to offline mode and back. */
export const OfflineModeSwitch = {
  changeOfflineModal,
  changeOfflineModalInner,
  confirmAction,
  init,
  hasBasicData,
  isOfflineModal,
  goOffline,
  onOfflinePress,
  readCacheData,
  writeCacheData,

  /** Makes every page that shows a queue update itself. */
  async reset(): Promise<void> {
    const { basicDataTaskQueue, taskDataTaskQueue, formDataTaskQueue } = TaskManager;
    for (const load of [basicDataTaskQueue, taskDataTaskQueue, formDataTaskQueue]) {
      try {
        (await load()).sendChangedNotice();
      } catch (error) {
        // The pages of this queue report the error, and the other queues still work.
        logError('offline queue', error);
      }
    }
  },

  tipOfflineModal: (): void => Toast.info(t('当前处于离线模式，功能暂时无法使用'), 3),

  /** The number of to-dos that can be opened without a network. */
  async loadOfflineNum(): Promise<{ taskNum: number }> {
    const queue = await TaskManager.taskDataTaskQueue();
    return { taskNum: queue.taskItems.filter(hasCopy).length };
  },

  loadCachePath: (): string => cachePath,
};
