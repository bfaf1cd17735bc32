import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { BillDetail, BillTypeCode } from '#/services/bills';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { useRecord } from '#/widgets/lists/useRecord';
import type { BillFeature } from './feature';

interface BillTarget {
  id: Id;
  inspectionType?: BillTypeCode;
  /** By default, the current project. */
  projectId?: Id;
}

interface LoadedBill {
  /** Stays visible while it is loaded again. */
  detail?: BillDetail;
  isLoading: boolean;
  /** Why the bill could not be loaded again. */
  error?: unknown;
  retry: () => void;
}

/** A bill with its history. It is loaded again whenever a bill changes. */
export function useBill({ loadBill }: BillFeature, { id, inspectionType, projectId }: BillTarget): LoadedBill {
  const { record: detail, ...state } = useRecord({
    load: async () => {
      const loaded = await loadBill(projectId ?? storage.loadProject(), id, inspectionType);
      return loaded?.inspectionInfo && loaded;
    },
    query: { id, inspectionType, projectId },
    reloadOn: [RECORDS_CHANGED],
  });
  return { detail, ...state };
}
