import { TenantCustomConfig } from '#/core/tenantConfig';
import { pageActions } from '../node/actions';
import { FlowSections } from './FlowSections';
import { NodeDetail, type NodePageProps } from './NodeDetail';

/** A node of a plan, with its reports grouped by subject. */
export default function PlanNodeDetailPage(props: NodePageProps) {
  const unitTitle = TenantCustomConfig.titleOf('planConfig', 'detail', 'responsibleDeptName');
  return <NodeDetail {...props} actionsOf={pageActions} Reports={FlowSections} unitTitle={unitTitle} />;
}
