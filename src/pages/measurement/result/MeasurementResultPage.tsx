/*
 * Shows the verdict of a measured bill and takes the data of its rectification, which can be saved
 * for later or submitted. The page loads the bill and chooses between the form and the read-only
 * details by the bill's state. Both buttons share one sending function, and a ref tells it which
 * was pressed. Saving writes just the result; submitting first compares the verdict with the
 * present bill, then sends, cleans up and closes the pages of the measurement.
 */
import { useRef, useState } from 'react';
import { QC_STATE_STAGED, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import type { FormNavigation, Values } from '#/forms/engine';
import { FormView, ObsoleteForm, type RecordAction, useRecordForm } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { FormRest, RecordFormParams } from '#/records/form/useRecordForm';
import type { Written } from '#/services/bills/slots';
import { PendingView } from '#/transport/network/PendingView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { change, removalOfDraft } from '../bill/billActions';
import { measurementsChanged } from '../bill/changes';
import { readingsRemover } from '../bill/keptReadings';
import type { OpenedBill } from '../bill/loadBill';
import { noRectification } from '../bill/noRectification';
import { sendMeasured } from '../bill/sendMeasured';
import { closeBill, presentBill, saveChange, useMeasurement } from '../bill/useMeasurement';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import { judgeBill } from '../judging';
import { MeasuredItems } from './MeasuredItems';
import { closeFlow } from './openResult';
import { ResultHeader } from './ResultHeader';
import { lastResponsible, rectifyFields, showMissing } from './rectifyFields';
import { clearEnteredValues, useStoreValues, withEnteredValues } from './settledResult';

interface Props {
  navigation: Navigator & FormNavigation;
  /** `edit` changes only the data of the rectification. */
  route: { key: string; name: string; params: RecordFormParams & { id: Id; edit?: boolean } };
}

interface FormProps extends Props {
  opened: OpenedBill;
  /**
   * Called after a successful submit, so that the page keeps showing the form although the bill is
   * no longer a draft.
   */
  onTaken: () => void;
  onClosed: (rest: FormRest) => void;
}

function ResultForm({ navigation, route, opened, onTaken, onClosed }: FormProps) {
  const { inspectionInfo: bill } = opened;
  const { id, edit = false } = route.params;
  const isOk = judgeBill(bill.items);
  // A ref and not a state, because press sets it and submits in the same call; a state could still
  // have its former value when send reads it.
  const isFinal = useRef(false);

  const send = async ({ needRectification, ...values }: Values) => {
    // If no rectification is needed, the other entered values are left out and noRectification
    // takes their place, so a firm chosen before the switch was turned off isn't sent.
    const stateInfo = {
      isOk,
      ...(needRectification ? { ...values, needRectification: true } : noRectification),
    };
    if (!isFinal.current) {
      const save = () => saveChange(id, { stateInfo });
      if (!(await change(save, t('保存测量数据失败')))) return false;
      Toast.success(t('保存成功'), 1);
      return true;
    }
    const present = await presentBill(opened);
    // The form was made for the verdict at its last rendering. If that has changed since, for
    // example from failed to passed, the fields no longer fit the result. Nothing is sent then,
    // and the form stays open.
    if (judgeBill(present.inspectionInfo.items) !== isOk) {
      Toast.info(t('测量数据已变化，请核对结果后重新提交'), 3);
      measurementsChanged();
      return false;
    }
    let reply: Written = {};
    const submit = async () => {
      reply = await sendMeasured(opened, { stateInfo }, form.submitKey);
    };
    // Prepared from the items of this form before sending, but called only after success, so a
    // failed submit leaves the readings on the device.
    const removeReadings = readingsRemover(id, bill.items);
    if (!(await change(submit, t('提交测量数据失败')))) return false;
    // Has to come before the bill is closed. Otherwise the page could replace the form with the
    // obsolete view while the remaining steps still run.
    onTaken();
    closeBill();
    removeReadings();
    showSubmitted(reply);
    return closeFlow;
  };
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    question: 'editing',
    // By default, failed items have to be rectified.
    makeFields: (made) => {
      // A passed bill has nothing to rectify and gets no fields. With edit, the fields show the
      // bill's own data, without the values that were entered on the result page before.
      if (isOk === true) return [];
      const fields = rectifyFields(made, bill);
      return edit ? fields : withEnteredValues(id, isOk, fields);
    },
    refuse: showMissing,
    send,
    // Does nothing for a mere save. For a submit, the entered values are cleared, and the firm and
    // person become the proposal for the next bill if a rectification was demanded.
    remember: (values) => {
      if (!isFinal.current) return;
      clearEnteredValues();
      if (values.needRectification) lastResponsible.set(values);
    },
    onClosed,
  });
  useStoreValues(form, id, isOk, !edit);
  // The flag is set before the submit, since send and remember both read it.
  const press = (final: boolean) => () => {
    isFinal.current = final;
    void form.submit();
  };
  const remove = removalOfDraft(bill, () => {
    clearEnteredValues();
    form.markFinished();
    closeFlow();
  });
  const save: RecordAction = { text: t('保存'), tone: edit ? 'main' : 'second', onPress: press(false) };
  if (!isReady) return <LoadingView />;
  return (
    <FormView
      form={form}
      actions={edit ? [save] : [remove, save, { text: t('提交'), tone: 'main', onPress: press(true) }]}
    >
      {!edit && (
        <>
          <ResultHeader isOk={isOk} bill={bill} />
          <MeasuredItems billId={id} records={bill.items ?? []} />
        </>
      )}
    </FormView>
  );
}

/** The result of a measurement, and the rectification if it has failed. */
export default function MeasurementResultPage(props: Props) {
  const { navigation, route } = props;
  const { id, edit } = route.params;
  const { bill, error, retry } = useMeasurement(id);
  const [isTaken, setIsTaken] = useState(false);
  // Starts with the route's parameters and is replaced by what the form hands over when it closes.
  // The obsolete view receives it.
  const [rest, setRest] = useState<FormRest>(route.params);
  const content = () => {
    if (!bill) return <PendingView error={error} onRetry={retry} />;
    const { inspectionInfo: info } = bill;
    // A bill that was just submitted from here still counts as open, so its form isn't replaced
    // before the pages close.
    if (isTaken || info.qcState === QC_STATE_STAGED) {
      // A new key, because another result needs other fields.
      const key = String(judgeBill(info.items));
      return <ResultForm key={key} {...props} opened={bill} onTaken={() => setIsTaken(true)} onClosed={setRest} />;
    }
    // The bill may already be submitted although the server's reply was lost.
    return (
      <ObsoleteForm state={toQcStateShow(info)} rest={rest}>
        <MeasurementDetailView bill={bill} readonly />
      </ObsoleteForm>
    );
  };
  return (
    <Page navigation={navigation} title={edit ? t('整改信息') : t('测量结果')}>
      {content()}
    </Page>
  );
}
