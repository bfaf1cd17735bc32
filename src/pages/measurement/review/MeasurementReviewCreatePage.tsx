/*
 * Shows the items of a bill that have to be measured again and leads on to the result page. The
 * route gives the bill's id, useReview turns it into bill, review and records, and the same
 * records feed the cards and the step to MeasurementReviewResultPage. A bill that useReview
 * reports as passed gets PassedBill in place of the cards, and no button to continue.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, Folded, RecordHead } from '#/records';
import { headOf } from '../bill/lastReadings';
import { useReview } from '../bill/useReview';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import { ItemsTitle } from '../items/ItemsTitle';
import { ItemCards } from '../record/ItemCards';
import { useStandards } from '../record/MeasurementRecordListPage';
import { openWithResult } from '../result/openResult';
import { PassedBill } from './PassedBill';

interface Props {
  navigation: Navigator;
  route: { params: { item?: { value?: { id: Id } }; inspectionDetail?: { id: Id } } };
}

/** The failed items, which are measured again. */
export default function MeasurementReviewCreatePage({ navigation, route }: Props) {
  const { item, inspectionDetail } = route.params;
  // The route may name the bill in two ways, and item.value wins: with 7 there and 9 in
  // inspectionDetail, bill 7 is opened. With neither, id is an empty string, because the hooks
  // below run in any case.
  const { id = '' } = item?.value ?? inspectionDetail ?? {};
  const { bill, isPassed, review, records, error, retry } = useReview(id);
  useStandards(records);
  const next = () => void openWithResult('MeasurementReviewResultPage', id, records);
  return (
    <DetailFrame
      title={t('新建复查单')}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      // At least one item must be measured before the user can continue.
      actions={(review?.id || review?.items) && !isPassed ? [{ text: t('下一步'), tone: 'main', onPress: next }] : []}
    >
      {bill && isPassed && <PassedBill bill={bill} />}
      {bill && !isPassed && records && (
        <>
          <RecordHead entries={headOf(bill)} />
          <ItemsTitle text={t('实测细项')} />
          <ItemCards billId={id} records={records} isReview />
          <Folded>
            <MeasurementDetailView bill={bill} readonly />
          </Folded>
        </>
      )}
    </DetailFrame>
  );
}
