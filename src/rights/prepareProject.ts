import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { WaterMarkManager } from '#/services/photoWatermark';
import { projectSlots } from './projectSlots';

/** Prepares the client for the current project: refreshes the watermark settings and opens the project's local data. */
export const prepareProject = async (): Promise<void> => {
  void WaterMarkManager.updateWatermarkSetting();
  try {
    await projectSlots.openProjectStores?.(storage.loadProject());
  } catch (error) {
    logError('openProjectStores', error);
  }
};
