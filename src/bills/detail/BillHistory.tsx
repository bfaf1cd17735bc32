/*
 * Merges the inspection itself and the later steps of a bill into one list of `HistoryStep`
 * entries and renders them. Both kinds get their flaw level and deadline converted in the same
 * way, with the formats of the feature's settings. At most one entry is marked as overdue, and
 * only while the bill is in the delayed state.
 */
import { View } from 'react-native';
import { findFlawLevel, formatUnixtimestampSimple, QC_STATE_DELAYED } from '#/core/constants';
import { t } from '#/core/i18n';
import { deadlineText, HistoryEntry, type HistoryStep } from '#/records';
import type { BillDetail } from '#/services/bills';
import type { BillFeature } from '../feature';

/** The history of a bill, newest first. The inspection that created it is the last entry. */
export function BillHistory({ feature, detail }: { feature: BillFeature; detail: BillDetail }) {
  const { inspectionInfo: bill, progressInfos = [] } = detail;
  const { detail: shown, form } = feature.config();
  const { isSimpleFormat } = shown.rectificationDate;
  const formatDeadline = isSimpleFormat ? formatUnixtimestampSimple : deadlineText;

  const inspection: HistoryStep = {
    ...bill,
    billType: feature.ownEntry,
    isSubject: true,
    handlerName: bill.creatorName,
    phone: bill.inspectionUserPhone,
    coperationName: bill.inspectionCompanyName,
    flawLevel: bill.flawLevel && findFlawLevel(bill.flawLevel, bill.flawLevel, form.flawLevel),
    deadline: formatDeadline(bill.lastRectificationDate),
  };
  const steps = progressInfos.map((step) => ({
    ...step,
    flawLevel: step.flawLevel && findFlawLevel(step.flawLevel, step.flawLevel, form.flawLevel),
    deadline: formatDeadline(step.lastRectificationDate),
  }));
  // `reverse()` works in place, but on the new array from `map`, so `progressInfos` keeps its
  // order. Steps A, B become B, A, inspection.
  const all: HistoryStep[] = [...steps.reverse(), inspection];
  // If there are several deadlines, the newest one applies.
  const current = bill.qcState === QC_STATE_DELAYED ? all.find(({ deadline }) => deadline) : undefined;
  // Overdue is decided by object identity with `current`. If the bill is not delayed, `current` is
  // undefined and equals no step.
  return (
    <View role="list" aria-label={t('处理记录')}>
      {all.map((step) => (
        <HistoryEntry key={`${step.billType}_${step.id}`} step={{ ...step, isOverdue: step === current }} />
      ))}
    </View>
  );
}
