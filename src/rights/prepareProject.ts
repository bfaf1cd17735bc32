import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { WaterMarkManager } from '#/services/photoWatermark';
import { messageSlots } from './messages/slots';

/** Readies the client for work in the current project: opens what the device keeps of it, and asks what the user is there. */
export const prepareProject = async (): Promise<void> => {
  void WaterMarkManager.updateWatermarkSetting();
  try {
    await messageSlots.openProjectStores?.(storage.loadProject());
  } catch (error) {
    logError('openProjectStores', error);
  }
};
