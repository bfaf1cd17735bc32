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
  /** Stands there while the node can't be read. */
  otherwise: ReactNode;
}

/** A node among the to-dos. */
export default function PlanTrackToDoCell({ planId, taskId, projectId, refreshData, otherwise }: Props) {
  const { record } = useRecord({
    load: async (place) => {
      // By these rights the node knows whether somebody has to approve of what is reported.
      await loadPageRights('ProcessMainPage');
      return getNodeDetail(place);
    },
    query: { planId, taskId, projectId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  return record ? <ProcessNodeListCell item={record} refreshData={refreshData} /> : otherwise;
}
