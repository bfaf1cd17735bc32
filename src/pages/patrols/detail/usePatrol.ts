import { useState } from 'react';
import { useSelector } from 'react-redux';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { AppState } from '#/core/state';
import { Tellan_Project_Patrol_Inspection_For_Mobile as patrolModule } from '#/rights/moduleCodes';
import { loadModuleRights } from '#/rights/pageRights';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { moduleUpdateKey } from '#/services/moduleData';
import { getPatrol, type PatrolDetail } from '#/services/patrols';
import { useRecord } from '#/widgets/lists/useRecord';

export interface PatrolTarget {
  id?: Id;
  inspectionType?: string;
}

export const loadPatrol = async ({ id, inspectionType }: PatrolTarget): Promise<PatrolDetail | undefined> => {
  if (id === undefined || !inspectionType) return undefined;
  // The rights may not be loaded yet, because a message opens the record without its list.
  await loadModuleRights(patrolModule);
  const detail = await getPatrol(storage.loadProject(), inspectionType, id);
  // Rows and rights depend on the type, which may be missing in the record.
  return detail.inspectionInfo && { ...detail, inspectionInfo: { inspectionType, ...detail.inspectionInfo } };
};

/**
 * Loads a record with its history, and again whenever a form was sent. Deletions are ignored, because the record may be
 * gone.
 */
export function usePatrol(target: PatrolTarget) {
  const newest = useSelector((state: AppState) => state.moduleDataReducer.data[moduleUpdateKey]);
  const [marker, setMarker] = useState(newest);
  if (newest !== marker && !String(newest).startsWith('D')) setMarker(newest);
  const {
    record: detail,
    retry: onRetry,
    reload: onRefresh,
    ...rest
  } = useRecord({
    load: () => loadPatrol(target),
    query: { id: target.id, inspectionType: target.inspectionType },
    marker,
    reloadOn: [RECORDS_CHANGED],
  });
  return { detail, onRetry, onRefresh, ...rest };
}
