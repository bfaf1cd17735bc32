/*
 * Renders a node's history as one run: reviews, then the traces in their stored order, then the
 * supervisions. blockOf turns each trace into a title, rows and files according to its
 * operateType, and Entry draws them with a badge. The section table serves only to find out how a
 * report can be corrected, and only the newest trace of a type gets that button. Traces whose type
 * does not match the known pattern are skipped.
 */
import { View } from 'react-native';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { CardAction, InfoHeading } from '#/records';
import type { PlanNode, PlanNodeTrace } from '#/services/plans';
import { feedbackFiles, feedbackOf } from '../node/feedback';
import { getShowTime } from '../node/states';
import { correctionActions } from './correctionActions';
import { Entry, ReviewEntry, Supervision } from './entries';
import type { NodeHistory } from './history';
import { approvalBadge, feedbackRows, flowBadge, flowSections } from './sections';
import { useReasonNames } from './useReasonNames';

/**
 * In milliseconds. Durations are rounded up to whole days: 36 hours are 1.5 days and count as 2,
 * while equal times give 0.
 */
const DAY = 86_400_000;

/** Days from the start of a node to the finish that waits for approval. */
const durationOf = ({ actualStartDate }: PlanNode, finish: Date | null): number | undefined =>
  actualStartDate && finish ? Math.ceil((finish.getTime() - actualStartDate) / DAY) : undefined;

type Rows = Parameters<typeof Entry>[0]['rows'];

interface Block {
  title: string;
  rows: Rows;
  files?: PlanNodeTrace['attachmentLists'];
}

/**
 * Compared with the state in the node's data, so it must stay untranslated.
 */
const approving = '审批中';
const inApproval = (title: string, isWaiting: boolean) =>
  isWaiting ? t('{{title}}(审核中)', { title: t(title) }) : t(title);

function blockOf(
  trace: PlanNodeTrace,
  node: PlanNode,
  isLast: boolean,
  reasonNames: (codes?: string[]) => string,
): Block {
  const { operateType = '', precditFinishDate, operateMsg, remark, attachmentLists: files } = trace;
  const day = getShowTime(precditFinishDate);
  // Both answers to an interim warning share the title, the second row and the files. Only the row
  // with the date differs.
  const answer = (row: Rows[number]): Block => ({
    title: t('中期预警反馈'),
    rows: [row, ['需协调内容:', operateMsg]],
    files,
  });
  // For the date, the trace comes first and the node is the fallback. For the files it is the
  // other way round.
  if (operateType === '确认开始') {
    return {
      title: inApproval(operateType, node.formStartOperateFlowState === approving),
      rows: [['实际开始时间:', day || getShowTime(node.actualStartDate)]],
      files: node.startAttachments ?? files,
    };
  }
  // A finish on time takes its date from the node's plan, not from the trace.
  if (operateType === '预计按期完成') return answer(['预计完成时间:', getShowTime(node.plannedEndDate)]);
  if (operateType === '预计延期完成') return answer(['预计延期时间:', day]);
  if (operateType === '申请延期') {
    // Missing feedback becomes an empty object, so the rows can still be built; progress then
    // reads 0%.
    const feedback = feedbackOf(trace.uncompletedFeedback) ?? {};
    return { title: t(operateType), rows: feedbackRows(feedback, reasonNames), files: feedbackFiles(feedback) };
  }
  if (operateType === '确认完成') {
    // While the newest report waits for approval, the duration is worked out from the reported
    // finish. In all other cases the node's stored actualDuration is shown.
    const isWaiting = isLast && node.operationType === '审批';
    const days = isWaiting ? durationOf(node, toDate(precditFinishDate)) : node.actualDuration;
    return {
      title: inApproval(operateType, isWaiting || node.formEndOperateFlowState === approving),
      rows: [
        ['实际完成:', day],
        ['实际工期:', days === undefined ? undefined : String(days)],
      ],
      files: node.attachments?.length ? node.attachments : files,
    };
  }
  // Only the verdicts are left here, because the caller lets no other types through. A type added
  // to the pattern without a branch above would get the title of a 到期 verdict.
  const title = operateType.startsWith('中期') ? t('中期预警审批') : t('到期预警审批');
  return { title, rows: [['审批意见:', remark]] };
}

/**
 * The anchors matter: without them, 申请延期开始 would match through 申请延期. Keep the pattern in step with
 * the branches of blockOf.
 */
const known = /^(确认(开始|完成)|预计(按期|延期)完成|申请延期|(中期|到期)(确认|退回))$/;

/** The reviews of a node, all its reports in chronological order, and its supervisions. */
export function TraceList({ node, history }: { node: PlanNode; history: NodeHistory }) {
  const reasonNames = useReasonNames();
  const { traces, reviews, supervisions } = history;
  return (
    <>
      {reviews.map((review) => (
        <View key={review.id}>
          <InfoHeading text={t('节点复核')} />
          <ReviewEntry review={review} />
        </View>
      ))}
      {traces.map((trace) => {
        const { id, operateType = '', operatorName, createTime, formState } = trace;
        if (!known.test(operateType)) return null;
        // The last of all traces is meant, including skipped ones. After a closing 进度填报, no report
        // drawn here counts as the last.
        const { title, rows, files } = blockOf(trace, node, trace === traces.at(-1), reasonNames);
        // The trace's own state comes first. Otherwise only a type that ends in a verdict gets a
        // badge, so 中期退回 shows 退回 and 确认开始 shows none.
        const badge =
          flowBadge(formState) ?? (/(确认|退回)$/.test(operateType) ? approvalBadge(operateType) : undefined);
        const section = flowSections.find(({ types }) => types.includes(operateType));
        const isNewest = trace === traces.findLast((one) => one.operateType === operateType);
        const corrections = section && isNewest ? correctionActions(section, trace, node) : [];
        return (
          <View key={id}>
            <InfoHeading text={title} />
            <Entry by={operatorName} time={createTime} {...{ badge, rows, files }}>
              {corrections.map((action) => (
                <CardAction key={action.text} action={action} record={title} />
              ))}
            </Entry>
          </View>
        );
      })}
      {supervisions.map((supervision) => (
        <Supervision key={supervision.id} supervision={supervision} />
      ))}
    </>
  );
}
