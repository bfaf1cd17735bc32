/*
 * Shows a patrol record in two parts, the facts as rows and the history as a list of steps. The
 * finding itself is not among the progress steps, so it is first given the shape of one. It then
 * takes the same path as the others into a history entry and closes the list as its subject.
 */
import { StyleSheet, View } from 'react-native';
import { findFlawLevel, formatUnixtimestampSimple, TYPE_PROJECT_INSPECTION, toBillType } from '#/core/constants';
import { t } from '#/core/i18n';
import { HistoryEntry, type HistoryStep, InfoHeading, InfoRows } from '#/records';
import type { PatrolDetail, PatrolInfo, PatrolStep } from '#/services/patrols';
import { patrolRows } from './rows';

const { isEnvironment } = TYPE_PROJECT_INSPECTION;

/**
 * The order matters: the step is spread first, so that the values after it replace its own. The
 * environment case comes last, because its undefined flawLevel must override the one from the
 * step.
 */
const toStep = (inspectionType: string, { lastRectificationDate, commitTime, ...step }: PatrolStep): HistoryStep => ({
  ...step,
  id: step.id ?? '',
  billType: step.billType ?? '',
  commitTime: step.createTime ?? commitTime,
  deadline: formatUnixtimestampSimple(lastRectificationDate),
  // Environment patrols have no levels.
  ...(isEnvironment(inspectionType) && { deadlineTitle: t('整改期：'), flawLevel: undefined }),
});

/** The finding, as the first step of the history. */
const beginningOf = (inspectionType: string, bill: PatrolInfo): PatrolStep => {
  const { flawLevelName, flawLevel, description } = bill;
  // An empty or zero deadline becomes undefined. The stored name of the level is preferred, and
  // the level is looked up only if that name is missing.
  return {
    id: bill.id,
    billType: toBillType(inspectionType),
    handlerName: bill.creatorName,
    coperationName: bill.inspectionCompanyName,
    phone: bill.inspectionUserPhone,
    createTime: bill.createTime,
    files: bill.files,
    videos: bill.videos,
    lastRectificationDate: bill.lastRectificationDate || undefined,
    rectificationDescription: bill.rectificationDescription,
    // Environment patrols show the description among their rows.
    ...(!isEnvironment(inspectionType) && { description }),
    flawLevel: flawLevelName || findFlawLevel(flawLevel ?? ''),
  };
};

interface Props {
  detail: PatrolDetail;
}

/** The facts of a patrol, and the people involved. */
export const PatrolFacts = ({ detail: { inspectionInfo: bill } }: Props) => (
  <View style={styles.rows}>
    <InfoHeading text={t('基本信息')} />
    <InfoRows rows={patrolRows(bill.inspectionType ?? '', bill)} />
  </View>
);

/** The finding and all steps since, newest first. */
export function PatrolHistory({ detail: { inspectionInfo: bill, progressInfos = [] } }: Props) {
  const { inspectionType = '' } = bill;
  // Copies the list first, because reverse works in place and would turn the order of the loaded
  // record around at each render. Steps A, B are shown as B, A, followed by the finding.
  const steps = [...progressInfos].reverse();
  return (
    <View role="list" aria-label={t('处理记录')}>
      {steps.map((step) => (
        <HistoryEntry key={String(step.id)} step={toStep(inspectionType, step)} />
      ))}
      <HistoryEntry step={{ ...toStep(inspectionType, beginningOf(inspectionType, bill)), isSubject: true }} />
    </View>
  );
}

/**
 * Stacks both parts in one column, for places that do not lay them out separately.
 */
export const PatrolDetailView = (props: Props) => (
  <>
    <PatrolFacts {...props} />
    <PatrolHistory {...props} />
  </>
);

const styles = StyleSheet.create({
  rows: { marginBottom: 12 },
});
