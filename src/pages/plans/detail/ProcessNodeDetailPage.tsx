import { TenantCustomConfig } from '#/core/tenantConfig';
import { olderPageActions } from '../node/actions';
import { NodeDetail, type NodePageProps } from './NodeDetail';
import PlanNodeDetailPage from './PlanNodeDetailPage';
import { TraceList } from './TraceList';

/** The page of a node that lists open. Tenants who have kept the older way see its reports in their order. */
export default function ProcessNodeDetailPage(props: NodePageProps) {
  // The tenant is only known now.
  if (TenantCustomConfig.isPlanV2()) return <PlanNodeDetailPage {...props} />;
  return <NodeDetail {...props} actionsOf={olderPageActions} Reports={TraceList} unitTitle="责任部门" hasActualDays />;
}
