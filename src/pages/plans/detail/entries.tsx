/*
 * Draws the single items of a node's history. Entry is the common base: it sorts mixed files into
 * photos, videos and papers, and turns pairs of label and text into lines. TraceEntry, ReviewEntry
 * and Supervision map their own data onto it, so a change to Entry shows in all three. reportHead
 * reads the same section rows as TraceEntry, but returns plain data instead of elements.
 */
import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { sortFiles } from '#/media/files/sortFiles';
import { CardAction, type HeadEntry, HistoryEntry, InfoHeading, InspectionProgressItemView } from '#/records';
import type { PlanNode, PlanNodeReview, PlanNodeTrace, PlanSupervision } from '#/services/plans';
import { feedbackFiles, feedbackOf } from '../node/feedback';
import { getShowTime } from '../node/states';
import { type Badge, type FlowSection, flowBadge, flowSections } from './sections';

type Rows = ReturnType<FlowSection['rows']>;

/** Opens all steps of the approval, if the tenant has a page for them. */
function FlowLink({ trace }: { trace: PlanNodeTrace }) {
  const { enable, moduleCode, pageTitle = '' } = TenantCustomConfig.planCustomConfig().action.flowInfo;
  // The tenant's switch alone is not enough: the link also needs a module to open and a trace that
  // carries an approval state.
  if (!enable || !moduleCode || !trace.formState) return null;
  return (
    <CardAction
      action={{
        text: TenantCustomConfig.titleOf('planConfig', 'action', 'flowInfo'),
        tone: 'second',
        // Hands over a shallow copy of the whole trace, so the opened page can pick the fields it
        // needs.
        onPress: () => storage.pushNext(null, 'ThirdPage', { moduleCode, title: t(pageTitle), params: { ...trace } }),
      }}
    />
  );
}

interface EntryProps {
  by?: string;
  time?: number;
  badge?: Badge;
  rows: Rows;
  /**
   * One mixed list; callers need not separate images, videos and documents.
   */
  files?: PlanNodeTrace['attachmentLists'];
  onPress?: () => void;
  children?: ReactNode;
}

export function Entry({ by, time, badge, rows, files, onPress, children }: EntryProps) {
  const { photos, videos, papers } = sortFiles(files);
  // Maps the props to the shape that HistoryEntry expects; the text of the badge travels as
  // billType. The name falls back to a general word for the operator also when it is empty, not
  // only when it is missing.
  const step = {
    id: by ?? '',
    handlerName: by || t('操作人'),
    commitTime: time,
    billType: badge?.text ?? '',
    colours: badge?.colours,
    files: photos,
    videos,
    attachmentFiles: papers,
  };
  const attachmentsTitle = TenantCustomConfig.titleOf('planConfig', 'action', 'attachments');
  return (
    <HistoryEntry step={step} onPress={onPress} attachmentsTitle={attachmentsTitle}>
      {rows.map(
        ([label, text]) =>
          !!text && <InspectionProgressItemView key={label} showType="line" leftTitle={t(label)} content={text} />,
      )}
      {children}
    </HistoryEntry>
  );
}

/** Some types of reports have no files of their own, only those of the feedback. */
const filesOf = ({ attachmentLists, uncompletedFeedback }: PlanNodeTrace) =>
  attachmentLists?.length ? attachmentLists : feedbackFiles(feedbackOf(uncompletedFeedback));

/** A report, as shown to the person who judges it. */
export const reportHead = (trace: PlanNodeTrace, reasonNames: TraceProps['reasonNames']): HeadEntry => {
  // Each row with a text becomes one line, its translated label followed by the text. flatMap
  // drops rows without a text, so no blank lines appear. If no section lists the type, the text
  // stays undefined while title and files are still returned.
  const rows = flowSections.find(({ types }) => types.includes(trace.operateType ?? ''))?.rows(trace, reasonNames);
  return {
    title: trace.operatorName,
    text: rows?.flatMap(([label, text]) => (text ? `${t(label)} ${text}` : [])).join('\n'),
    files: filesOf(trace),
  };
};

interface TraceProps {
  section: FlowSection;
  trace: PlanNodeTrace;
  node: PlanNode;
  /**
   * Lets the badge fall back to the node's state, which describes only the newest report.
   */
  isLast: boolean;
  reasonNames: (codes?: string[]) => string;
  /**
   * Set where a press opens the earlier reports. Leaving it out also brings up the link to the
   * approval steps, so an entry offers one or the other.
   */
  onPress?: () => void;
}

/** A report on a node. */
export function TraceEntry({ section, trace, node, isLast, reasonNames, onPress }: TraceProps) {
  // The auditor's remark is added only if the trace has an approval state. Otherwise the text is
  // undefined and Entry drops the row.
  return (
    <Entry
      by={trace.operatorName}
      time={trace.createTime}
      badge={section.badge(trace, node, isLast)}
      rows={[...section.rows(trace, reasonNames), ['审批意见:', trace.formState ? trace.remark : undefined]]}
      files={filesOf(trace)}
      onPress={onPress}
    >
      {!onPress && <FlowLink trace={trace} />}
    </Entry>
  );
}

/**
 * Falls back to userName for each user without a name. A missing list gives an empty text, so
 * Entry leaves the row out.
 */
export const namesOf = ({ notificationUsers = [] }: Pick<PlanSupervision, 'notificationUsers'>) =>
  notificationUsers.map(({ name, userName }) => name || userName).join(', ');

/** The result of checking a reported date. */
export const ReviewEntry = ({ review, onPress }: { review: PlanNodeReview; onPress?: () => void }) => (
  <Entry
    by={review.operatorName}
    time={review.createTime}
    badge={flowBadge(review.reviewState)}
    rows={[
      ['复核阶段:', review.dateType === 1 ? t('实际开始复核') : t('实际结束复核')],
      ['复核时间:', getShowTime(review.reviewDate)],
      ['抄送人:', namesOf(review)],
    ]}
    files={[...(review.images ?? []), ...(review.files ?? [])]}
    onPress={onPress}
  />
);

/** A supervision of a node, and the reply to it. */
export function Supervision({ supervision }: { supervision: PlanSupervision }) {
  const { replyInfo, images = [], videos = [] } = supervision;
  // The reply block depends on this text: a reply with files but without a description is not
  // drawn. When there is one, it stands above the supervision it answers.
  const answer = replyInfo?.replyDescription || replyInfo?.description;
  return (
    <>
      {replyInfo && !!answer && (
        <>
          <InfoHeading text={t('督办回复')} />
          <Entry
            by={supervision.responsibleUserName}
            rows={[['回复描述:', answer]]}
            files={[...(replyInfo.images ?? []), ...(replyInfo.videos ?? [])]}
          />
        </>
      )}
      <InfoHeading text={t('督办信息')} />
      <Entry
        by={supervision.inspectionCompanyName}
        rows={[
          ['标段:', supervision.segmentName],
          ['责任单位:', supervision.responsibleDeptName],
          ['责任人:', supervision.responsibleUserName],
          ['回复期限:', getShowTime(supervision.replyDate)],
          ['抄送人:', namesOf(supervision)],
          ['检查描述:', supervision.description],
        ]}
        files={[...images, ...videos]}
      />
    </>
  );
}
