import type { Id } from '#/core/ids';
import { LocalDataCacheModule } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
import type { BillPlace } from '#/services/bills';

interface Named {
  id: Id;
  name: string;
}

/** Remembers where the user has recorded something, whatever it was. */
export const rememberPlace = ({ segmentId, segmentName = '', buildingId, buildingName = '' }: BillPlace): void => {
  if (segmentId) storage.setLastSegment({ id: segmentId, name: segmentName });
  if (buildingId) LocalDataCacheModule.setModuleData('bills', 'place', { id: buildingId, name: buildingName });
};

/** The last section and building. New records start there, because the user is probably still there. */
export const lastPlace = (): { segment?: Named; building?: Named } => ({
  segment: storage.getLastSegment(),
  building: LocalDataCacheModule.getModuleData<Named | undefined>('bills', 'place', undefined),
});
