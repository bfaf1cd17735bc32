import { TenantCustomConfig } from '#/core/tenantConfig';
import { pageActions } from '../node/actions';
import { FlowSections } from './FlowSections';
import { NodeDetail, type NodePageProps } from './NodeDetail';

/** One node of a plan, with what was reported on it by what it is about. */
export default function PlanNodeDetailPage(props: NodePageProps) {
  const { responsibleDeptName } = TenantCustomConfig.planCustomConfig().detail;
  return (
    <NodeDetail {...props} actionsOf={pageActions} Reports={FlowSections} unitTitle={responsibleDeptName.title ?? ''} />
  );
}
