import { storage } from '#/core/session';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { openStores } from './prepareProject';

/** Shows nothing. Who comes back from the message of another project stands in his own project again. */
export function OfflineManagerInitView(): null {
  useEachVisit(() => {
    if (!storage.tempConfig) return;
    storage.resetTempProjectInfo(storage.loadLastTenant());
    openStores();
  });
  return null;
}
