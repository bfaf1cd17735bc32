import { t } from '#/core/i18n';
import type { HeadEntry } from '#/records';
import type { InternalNode, NodeFeedback } from '#/services/dashboards/internalPlans';
import { dayOf, type StateWords } from '../nodes/NodeFace';

export const internalStates: StateWords = {
  FINISHED: '按时完成',
  DELAY_FINISHED: '逾期完成',
  UNFINISHED: '已逾期',
};

/** The place of a node, as in the titles of lists. */
export const placeOf = ({ projectName, projectStageName, segmentName }: InternalNode): string =>
  [projectName, projectStageName, segmentName].filter(Boolean).join('_');

export const reasons = [
  { code: 'OWNER_DEPT_UNFINISHED', name: '本部门原因未完成' },
  { code: 'UPSTREAM_DEPT_UNFINISHED', name: '受上游部门原因未完成' },
] as const;

export const reasonText = (reason: NodeFeedback['reason']): string =>
  t((reasons.find(({ code }) => code === reason) ?? reasons[0]).name);

/** The summary of a node above the form for a report. */
export const headOf = (node: InternalNode): HeadEntry[] => [
  {
    text: node.name,
    files: node.files?.slice(0, 1),
    place: `${placeOf(node)}  ${t('计划完成日期：')}${dayOf(node.plannedEndDate)}`,
  },
];
