import type { ReactNode } from 'react';
import type { Id } from '#/core/ids';
import { loadPageRights } from '#/rights/pageRights';
import { getNodeDetail } from '#/services/plans';
import { useRecord } from '#/widgets/lists/useRecord';
import { ProcessNodeListCell } from './list/ProcessNodeListCell';

interface Props {
  planId: Id;
  taskId: Id;
  projectId: Id;
  refreshData?: () => void;
  /** Shown while the node cannot be loaded. */
  otherwise: ReactNode;
}

/** A node of a plan in the list of to-dos. */
export default function PlanTrackToDoCell({ planId, taskId, projectId, refreshData, otherwise }: Props) {
  const { record } = useRecord({
    load: async (place) => {
      // These rights decide whether the node's reports need an approval.
      await loadPageRights('ProcessMainPage');
      return getNodeDetail(place);
    },
    query: { planId, taskId, projectId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  return record ? <ProcessNodeListCell item={record} refreshData={refreshData} /> : otherwise;
}
