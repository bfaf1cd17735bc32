import { TenantCustomConfig } from '#/core/tenantConfig';
import { olderPageActions } from '../node/actions';
import { NodeDetail, type NodePageProps } from './NodeDetail';
import PlanNodeDetailPage from './PlanNodeDetailPage';
import { TraceList } from './TraceList';

/**
 * The page that lists open for a node. For tenants with the older version, it shows the reports in chronological order.
 */
export default function ProcessNodeDetailPage(props: NodePageProps) {
  // Decided here, because the tenant is not known before the page opens.
  if (TenantCustomConfig.isPlanV2()) return <PlanNodeDetailPage {...props} />;
  return <NodeDetail {...props} actionsOf={olderPageActions} Reports={TraceList} unitTitle="责任部门" hasActualDays />;
}
