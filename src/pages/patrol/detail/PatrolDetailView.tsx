/*
 * Renders a patrol as rows of basic facts followed by its history. The bill is first reshaped into
 * a step by beginningOf, then passes through toStep like the later steps, so one conversion
 * prepares what HistoryEntry shows. The later steps come in reversed order and the finding closes
 * the list, marked as the subject.
 */
import { StyleSheet, View } from 'react-native';
import { findFlawLevel, formatUnixtimestampSimple, TYPE_PROJECT_INSPECTION, toBillType } from '#/core/constants';
import { t } from '#/core/i18n';
import { HistoryEntry, type HistoryStep, InfoHeading, InfoRows } from '#/pages/common/records';
import type { PatrolDetail, PatrolInfo, PatrolStep } from '#/services/patrols';
import { patrolRows } from './rows';

const { isEnvironment } = TYPE_PROJECT_INSPECTION;

/**
 * The two dates are taken out of the spread so that the raw values do not reach the entry under
 * their old names. createTime wins over commitTime. The environment part has to stay last, because
 * its undefined flawLevel must override the one from the spread.
 */
const toStep = (inspectionType: string, { lastRectificationDate, commitTime, ...step }: PatrolStep): HistoryStep => ({
  ...step,
  id: step.id ?? '',
  billType: step.billType ?? '',
  commitTime: step.createTime ?? commitTime,
  deadline: formatUnixtimestampSimple(lastRectificationDate),
  // Patrols of the environment know no levels.
  ...(isEnvironment(inspectionType) && { deadlineTitle: t('整改期：'), flawLevel: undefined }),
});

/** What was found, as the step that began the history. */
const beginningOf = (inspectionType: string, bill: PatrolInfo): PatrolStep => {
  // A stored level name wins, and the code is looked up only without one: 'FIRST' with the name
  // '一级' shows '一级' as it stands.
  const { flawLevelName, flawLevel, description } = bill;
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
    // Patrols of the environment tell it among their rows.
    ...(!isEnvironment(inspectionType) && { description }),
    flawLevel: flawLevelName || findFlawLevel(flawLevel ?? ''),
  };
};

/** What a patrol found, and what has become of it since. */
export function PatrolDetailView({ detail }: { detail: PatrolDetail }) {
  const { inspectionInfo: bill, progressInfos = [] } = detail;
  const { inspectionType = '' } = bill;
  // The copy is needed because reverse works in place and would otherwise flip the detail's own
  // array at each render. Steps a, b, c are shown as c, b, a, and then the finding.
  const steps = [...progressInfos].reverse();
  return (
    <>
      <InfoHeading text={t('基本信息')} />
      <View style={styles.rows}>
        <InfoRows rows={patrolRows(inspectionType, bill)} />
      </View>
      <View role="list" aria-label={t('处理记录')}>
        {steps.map((step) => (
          <HistoryEntry key={String(step.id)} step={toStep(inspectionType, step)} />
        ))}
        <HistoryEntry step={{ ...toStep(inspectionType, beginningOf(inspectionType, bill)), isSubject: true }} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  rows: { marginBottom: 12 },
});
