/*
 * Shows one measurement bill while it is still staged and hands over to the detail page once the
 * loaded state is anything else. useMeasurement loads the bill by the id from the route, and its
 * info feeds the sections, the verdict and the footer actions. Submitting ends in the close
 * function, which the removal action receives as well. The hooks must all run before the early
 * return to the detail page, so that React sees the same order of hooks on each render.
 */
import { BILL_TYPE_ITEM_INSPECT, QC_STATE_STAGED, toQcStateShowColor } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { FormNavigation } from '#/forms/engine';
import { DetailFrame, Notice, type RecordAction } from '#/records';
import type { RecordFormParams } from '#/records/form/useRecordForm';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { removalOfDraft, submitBill } from '../bill/billActions';
import type { OpenedBill } from '../bill/loadBill';
import { presentBill, useMeasurement } from '../bill/useMeasurement';
import { useSubmitReminder } from '../bill/useSubmitReminder';
import { BasicInfo, RectifyInfo } from '../detail/BillSections';
import { StepHeader } from '../detail/HistoryBlock';
import MeasurementDetailPage from '../detail/MeasurementDetailPage';
import { StateHeader } from '../detail/StateHeader';
import { ItemsTitle } from '../items/ItemsTitle';
import { judgeBill } from '../judging';
import { ItemCards } from '../record/ItemCards';
import { useStandards } from '../record/MeasurementRecordListPage';
import { openWithResult } from '../result/openResult';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; params: Pick<RecordFormParams, 'reopened'> & { item: { value: { id: Id } } } };
}

/** A measurement in progress. Items can be measured again until the bill is submitted. */
export default function MeasurementEditPage(props: Props) {
  const { navigation, route } = props;
  const { id } = route.params.item.value;
  const { bill, error, retry } = useMeasurement(id);
  const info = bill?.inspectionInfo;
  // Until the bill has loaded this is an empty list, so the hooks and judgeBill below can run on
  // the first render too.
  const records = info?.items ?? [];
  useStandards(records);
  useSubmitReminder(id, navigation, route.params.reopened);
  // The rectification section below is hidden only if this is exactly true, so any other result,
  // undefined included, keeps it visible.
  const isOk = judgeBill(records);
  const close = () => storage.goBack(navigation, route.key);

  const actions = (opened: OpenedBill): RecordAction[] => {
    const shown = opened.inspectionInfo;
    // Removal needs both a state that permits it and the user being the bill's creator. Otherwise
    // submitting is the only action.
    const mayRemove = predicates.isMeasurementCheckDelete(shown.qcState) && isMe(shown.creatorId);
    // The result of presentBill is awaited first and submitted together with the bill as it was
    // opened. A falsy result of submitBill keeps the page open, and a rejection in either step
    // skips close and reaches the catch below.
    const send = async () => (await submitBill(await presentBill(opened), opened)) && close();
    return [
      ...(mayRemove ? [removalOfDraft(shown, close)] : []),
      {
        text: t('提交'),
        tone: 'main',
        onPress: () => void send().catch((error) => showFailure(reasonOf(error, t('提交测量数据失败')))),
      },
    ];
  };
  // The bill may have been submitted in another window, or by a request whose reply was lost.
  if (info && info.qcState !== QC_STATE_STAGED) return <MeasurementDetailPage {...props} />;
  return (
    <DetailFrame
      title={t('检查单')}
      headerColor={info && toQcStateShowColor(info.qcState)}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      actions={bill ? actions(bill) : []}
    >
      {info && (
        <>
          <Notice text={bill.waiting?.errorMsg} />
          <StateHeader bill={info} />
          <BasicInfo
            bill={info}
            onEdit={() => storage.pushNext(navigation, 'MeasurementParticipantPage', { inspectionInfo: info })}
          />
          <StepHeader
            step={{
              id: info.id,
              billType: BILL_TYPE_ITEM_INSPECT,
              handlerName: info.creatorName,
              commitTime: info.updateTime,
              isOk,
            }}
          />
          <ItemsTitle text={t('实测细项')} />
          <ItemCards billId={id} records={records} />
          {isOk !== true && (
            <RectifyInfo
              bill={info}
              onEdit={() => void openWithResult('MeasurementResultPage', id, records, { edit: true })}
            />
          )}
        </>
      )}
    </DetailFrame>
  );
}
