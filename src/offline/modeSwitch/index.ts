import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isOfflineModal } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { cachePath } from '../fileStore';
import { TaskItemStates, TaskManager } from '../projectQueues';
import {
  changeOfflineModal,
  changeOfflineModalInner,
  confirmAction,
  isBasicDataThere,
  leaveNetwork,
} from './changeMode';
import { readCacheData, writeCacheData } from './localCache';
import { onOfflinePress } from './openOffline';
import { init } from './remindOfForms';

export { modeSwitchSlots } from './openOffline';

/** Takes projects offline and back. */
export const OfflineModeSwitch = {
  changeOfflineModal,
  changeOfflineModalInner,
  confirmAction,
  init,
  isBasicDataThere,
  isOfflineModal,
  leaveNetwork,
  onOfflinePress,
  readCacheData,
  writeCacheData,

  /** Lets every page that shows a queue draw it anew. */
  async reset(): Promise<void> {
    const { basicDataTaskQueue, taskDataTaskQueue, formDataTaskQueue } = TaskManager;
    for (const load of [basicDataTaskQueue, taskDataTaskQueue, formDataTaskQueue]) {
      try {
        (await load()).sendChangedNotice();
      } catch (error) {
        // The pages that show it say so, and the others still serve.
        logError('offline queue', error);
      }
    }
  },

  tipOfflineModal: (): void => Toast.info(t('当前处于离线模式，功能暂时无法使用'), 3),

  /** The number of to-dos that can be opened without a network. */
  async loadOfflineNum(): Promise<{ taskNum: number }> {
    const queue = await TaskManager.taskDataTaskQueue();
    return { taskNum: queue.loadTaskItems(TaskItemStates.finished).length };
  },

  loadCachePath: (): string => cachePath,
};
