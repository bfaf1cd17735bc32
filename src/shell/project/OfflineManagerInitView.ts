import { storage } from '#/core/session';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { prepareProject } from '#/rights/prepareProject';

/** Shows nothing. Who comes back from the message of another project stands in his own project again. */
export function OfflineManagerInitView({ onReturn }: { onReturn?: () => void }): null {
  useEachVisit(() => {
    if (!storage.tempConfig) return;
    storage.resetTempProjectInfo(storage.loadLastTenant());
    void prepareProject();
    onReturn?.();
  });
  return null;
}
