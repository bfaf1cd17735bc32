import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { messageSlots } from '#/rights/messages/slots';

/** Shows nothing. Who comes back from the message of another project stands in his own project again. */
export function OfflineManagerInitView(): null {
  useEachVisit(() => {
    if (!storage.tempConfig) return;
    storage.resetTempProjectInfo(storage.loadLastTenant());
    messageSlots
      .openProjectStores?.(storage.loadProject())
      .catch((error: unknown) => logError('openProjectStores', error));
  });
  return null;
}
