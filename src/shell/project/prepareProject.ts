import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { messageSlots } from '#/rights/messages/slots';
import { downloadIdentityInfo } from './projectIdentity';

/** Opens what the device keeps of the current project. */
export const openStores = (): void => {
  messageSlots
    .openProjectStores?.(storage.loadProject())
    .catch((error: unknown) => logError('openProjectStores', error));
};

/** Readies the client for work in the current project. */
export const prepareProject = (): void => {
  void downloadIdentityInfo(storage.loadProject());
  openStores();
};
