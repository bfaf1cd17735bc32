import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { WaterMarkManager } from '#/services/photoWatermark';
import { projectSlots } from './projectSlots';

/** Readies the client for work in the current project: opens what the device keeps of it, and asks what the user is there. */
export const prepareProject = async (): Promise<void> => {
  void WaterMarkManager.updateWatermarkSetting();
  try {
    await projectSlots.openProjectStores?.(storage.loadProject());
  } catch (error) {
    logError('openProjectStores', error);
  }
};
