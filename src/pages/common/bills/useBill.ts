import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { BillDetail, BillTypeCode } from '#/services/bills';
import { useRecords } from '#/widgets/lists/useRecords';
import { BILLS_CHANGED } from './changes';
import type { BillFeature } from './feature';

interface BillTarget {
  id: Id;
  inspectionType?: BillTypeCode;
  /** None means the current project. */
  projectId?: Id;
}

interface LoadedBill {
  /** Stays in sight while it loads again. */
  detail?: BillDetail;
  isLoading: boolean;
  /** Why there is no newer one. */
  error?: unknown;
  retry: () => void;
}

/** One bill with its history, loaded again whenever a bill changes. */
export function useBill({ loadBill }: BillFeature, { id, inspectionType, projectId }: BillTarget): LoadedBill {
  const { records, loading, error, retry } = useRecords({
    load: async () => {
      const detail = await loadBill(projectId ?? storage.loadProject(), id, inspectionType);
      return detail?.inspectionInfo && [detail];
    },
    query: { id, inspectionType, projectId },
    reloadOn: [BILLS_CHANGED],
    keyOf: ({ inspectionInfo }) => String(inspectionInfo.id),
  });
  return { detail: records[0], isLoading: loading !== undefined, error, retry };
}
