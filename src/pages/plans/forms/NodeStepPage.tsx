/*
 * Runs all forms with which users report on a plan node or judge such a report. The route name
 * selects a step from `nodeSteps`, which supplies the fields, the checks and the request body,
 * while this page loads the node, decides whether the report is still wanted and sends it. Steps
 * with a `stage` can need an approval, whose part of the request comes from `flowPart`; the others
 * load the history of the node instead. `loadNode` and `headOf` also serve other pages on nodes.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { type HeadEntry, InfoRows, StepPage, type StepPageProps } from '#/records';
import {
  finishNode,
  getNodeDetail,
  getNodeHistory,
  type PlanNode,
  type PlanNodeTrace,
  traceNode,
} from '#/services/plans';
import { Toast } from '#/widgets/overlay/Toast';
import { reportHead } from '../detail/entries';
import { reportToJudge } from '../detail/history';
import { useReasonNames } from '../detail/useReasonNames';
import { expectedFinish, feedbackOf } from '../node/feedback';
import { publishChange } from '../node/publishChange';
import { approvedReports } from '../node/rules';
import { getShowTime, getStatusText, latestPicture } from '../node/states';
import { flowFields, flowPart, missingFlow } from './flow';
import { filesOf, type NodeStepParams, nodeSteps } from './settings';

export interface NodeParams extends NodeStepParams {
  item?: PlanNode;
  /** Used if `item` is missing. */
  id?: Id;
  /**
   * `loadNode` prefers `id` and `planId` to the values in `item`, and sends an empty string if
   * neither is there.
   */
  planId?: Id;
  callback?: () => void;
}

/** Loads the node again, because another user may have reported on it in the meantime. */
export const loadNode = ({ item, id = item?.id, planId = item?.planId }: NodeParams): Promise<PlanNode> =>
  getNodeDetail({ projectId: storage.loadProject(), planId: planId ?? '', taskId: id ?? '' });

/**
 * Leaves out a day that is undefined or 0, so a node without actual dates gets no empty labels.
 */
const daysOf = (...days: [label: string, day?: number][]): string[] =>
  days.flatMap(([label, day]) => (day ? `${t(label)}${getShowTime(day)}` : []));

export const headOf = (node: PlanNode): HeadEntry[] => {
  const picture = latestPicture(node);
  // Planned and actual dates form one line each. A line without days becomes an empty string,
  // which the filter below removes so that no blank line remains.
  const lines = [
    daysOf(['计划开始: ', node.plannedStartDate], ['计划完成: ', node.plannedEndDate]),
    daysOf(['实际开始: ', node.actualStartDate], ['实际完成: ', node.actualEndDate]),
  ];
  // Beside a picture there is no room for two dates in one line.
  const place = lines.map((days) => days.join(picture ? '\n' : '  ')).filter(Boolean);
  return [{ text: node.name, files: picture ? [picture] : [], place: place.join('\n') }];
};

interface Reported extends PlanNode {
  /** The newest report that needs a verdict. If the node waits for another one, the auditor has sent it back. */
  report?: PlanNodeTrace;
}

/**
 * For the steps without a `stage`, which concern one particular report and not just the state of
 * the node.
 */
async function loadReported(params: NodeParams): Promise<Reported> {
  const node = await loadNode(params);
  // Without a trace there is no history to ask for. `report` then stays undefined, and `roundOf`
  // returns 0.
  if (!node.traceId) return node;
  const traces = await getNodeHistory({ projectId: storage.loadProject(), traceId: node.traceId });
  return { ...node, report: reportToJudge(traces) };
}

/** The reported delay, for the auditor who judges it, and for users who come too late. */
function NodeFeedback({ detail }: { detail: PlanNode }) {
  // May be undefined if the node has no feedback, hence the optional access in the rows. A
  // percentage of 0 is shown as "0%", since just an undefined one is left blank.
  const feedback = feedbackOf(detail.uncompletedFeedback);
  const reasonNames = useReasonNames();
  return (
    <InfoRows
      rows={[
        { leftTitle: t('主责人:'), content: detail.responsibleUserName },
        { leftTitle: t('审核人:'), content: detail.auditingPersonName },
        { leftTitle: t('预计完成:'), content: getShowTime(expectedFinish(feedback)) },
        { leftTitle: t('进度描述:'), content: feedback?.description },
        { leftTitle: t('进度完成:'), content: feedback?.percent === undefined ? '' : `${feedback.percent}%` },
        { leftTitle: t('延期原因:'), content: reasonNames(feedback?.delayReason) },
        { leftTitle: t('未完成原因:'), content: feedback?.notCompleteReason },
        { leftTitle: t('整改措施:'), content: feedback?.rectification },
        { leftTitle: t('需协调任务:'), content: feedback?.taskDescription },
      ]}
    />
  );
}

/** The form with which a user reports on a node or judges a report. The name of the page decides which one it is. */
export default function NodeStepPage({ navigation, route }: StepPageProps<NodeParams>) {
  const { params } = route;
  // The cast assumes that the page is registered under one of the keys of `nodeSteps`. Under
  // another name, `step` would be undefined and the next line would throw.
  const step = nodeSteps[route.name as keyof typeof nodeSteps];
  const { stage } = step;
  const reasonNames = useReasonNames();
  // `roundOf` ties a form to the report it concerns, so that a kept draft is not used for a later
  // one. `obsoleteState` returns undefined as long as the step is due. After that it takes the
  // first text it finds: the approval state of this stage, the state of the node, or '已处理'.
  return (
    <StepPage<Reported>
      navigation={navigation}
      route={route}
      title={t(params.title ?? step.title)}
      load={() => (stage ? loadNode(params) : loadReported(params))}
      reloadOn={['UPDATE_PROCESS_LIST']}
      head={(node) => [
        ...(params.operateType && node.report ? [reportHead(node.report, reasonNames)] : []),
        ...headOf(node),
      ]}
      roundOf={({ report }) => report?.id ?? 0}
      obsoleteState={(node) =>
        step.isDue(node, params)
          ? undefined
          : t((stage && node[approvedReports[stage].flowState]) || '') ||
            getStatusText(node.executeStateForProject) ||
            t('已处理')
      }
      fields={(_form, node) => [...step.fields(node, params), ...(stage ? flowFields(stage, params) : [])]}
      check={(values) => ({ ...step.check?.(values), flow: stage && missingFlow(stage, params, values.flow) })}
      Details={NodeFeedback}
      buttons={() => [{ text: t(step.submitText), tone: 'main' }]}
      send={async (values, node, submitKey) => {
        const files = filesOf(values);
        // The approval should show the node with the date just entered, which the loaded node does
        // not have yet. Steps without `reported` pass the node as it is.
        const shown = step.reported?.(node, values) ?? node;
        const form = { node: shown, rows: step.rows?.(values), files, namedByFlow: step.namedByFlow };
        const flow = stage && flowPart(stage, params, values.flow, form);
        // Confirmations send `attachmentProps` even if the list is empty; other reports do so if
        // their values have an `attachments` key. The list includes the photos too. `flow` may be
        // undefined, and spreading it then adds nothing.
        const props = {
          ...step.toBody(values, node, params),
          taskId: node.id,
          traceId: node.traceId,
          operatorId: storage.getMemberId(),
          ...((step.confirms || 'attachments' in values) && { attachmentProps: files }),
          ...flow,
        };
        const report = { projectId: storage.loadProject(), props, submitKey };
        Toast.loading(t('加载中...'), 0);
        // The suffix '/v2' goes along just when `flowPart` returned something, that is, when the
        // report needs an approval. Otherwise the argument is undefined.
        if (step.confirms) await finishNode({ ...report, id: node.id }, flow && '/v2');
        else await traceNode({ ...report, taskId: node.id }, flow && '/v2');
        Toast.hide();
        // Runs after the request has succeeded, so a failed report does not make other pages load
        // again.
        publishChange(params.callback);
        return true;
      }}
    />
  );
}
