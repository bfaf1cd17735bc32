import type { Context } from '../context';
import { patrols } from '../data/patrols';
import { need, removeAll, toPage } from '../records';
import { del, get } from '../router';

const ofProject = (context: Context) =>
  context.state.of(patrols).filter((one) => one.projectId === context.param('projectId'));

const targets: Record<string, string> = {
  qualityInspections: 'Tellan_Project_Inspection_Quality_Check',
  safetyInspections: 'Tellan_Project_Inspection_Safety_Check',
  othersInspections: 'Tellan_Project_Inspection_Others_Check',
};

function remove(context: Context) {
  const { id, creatorId, inspectionType } = need(ofProject(context), context.param('id'));
  const isOwn = String(creatorId) === context.member.id;
  context.mustHold(targets[inspectionType] ?? '', 'DeleteAll', ...(isOwn ? ['DeleteSelf'] : []));
  removeAll(context.state.of(patrols), String(id));
  return {};
}

const root = '/statistic/:projectId/projectInspections';

export const routes = [
  get(root, (context) => toPage(context, ofProject(context), 10)),
  del(`${root}/:inspectionType/:id`, remove),
];
