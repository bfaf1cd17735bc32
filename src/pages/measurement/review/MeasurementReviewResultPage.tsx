/*
 * Judges the repeated readings of a bill, lets the user add a description and a deadline, and
 * submits the review. useReview supplies the bill, the review and the judged records; ReviewForm
 * sends them and, after a success, removes the readings and the shared review before the flow
 * closes. Entered values outlast a step back to the readings, because they are stored under a key
 * made for this bill and rectification. A bill that has passed without a submission from this page
 * is shown by PassedBill instead.
 */
import { useState } from 'react';
import { STATUS_CLOSED, STATUS_NOT_ACCEPTED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { FormNavigation } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import { formPages } from '#/offline/projectQueues/formPages';
import { DetailFrame, FormView, useRecordForm } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { RecordFormParams } from '#/records/form/useRecordForm';
import type { Written } from '#/services/bills/slots';
import { editSubmitMeasurementReview, type MeasurementBill, type MeasurementItemRecord } from '#/services/measurement';
import { PendingView } from '#/transport/network/PendingView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Page } from '#/widgets/Page';
import { change } from '../bill/billActions';
import { readingsRemover } from '../bill/keptReadings';
import { closeBill } from '../bill/useMeasurement';
import { keepReview, type Review, useReview, waitingReview } from '../bill/useReview';
import { useSubmitReminder } from '../bill/useSubmitReminder';
import { judgeBill } from '../judging';
import { MeasuredItems } from '../result/MeasuredItems';
import { closeFlow } from '../result/openResult';
import { ResultHeader } from '../result/ResultHeader';
import { deadlineField, showMissing } from '../result/rectifyFields';
import { clearEnteredValues, useStoreValues, withEnteredValues } from '../result/settledResult';
import { PassedBill } from './PassedBill';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: RecordFormParams & { id: Id } };
}

interface FormProps extends Props {
  bill: MeasurementBill;
  review: Review;
  records: MeasurementItemRecord[];
  onTaken: () => void;
}

function ReviewForm({ navigation, route, bill, review, records, onTaken }: FormProps) {
  const { id } = route.params;
  const rectificationId = review.rectificationId ?? 0;
  // The stored values share one cache entry with those of other results, so the key must tell them
  // apart. Bill 12 with rectification 3 gives 'review-12-3', and the values of rectification 2 are
  // then not filled in.
  const settledUnder = `review-${id}-${rectificationId}`;
  const isOk = judgeBill(records);
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    about: { inspectionInfo: bill.inspectionInfo, progressInfos: bill.progressInfos },
    question: 'editing',
    makeFields: () =>
      withEnteredValues(settledUnder, isOk, [
        deadlineField(isOk === false),
        viewField('TextareaView', {
          dataKey: 'description',
          value: review.description,
          props: { title: t('备注信息'), placeholder: t('文字描述...'), maxLength: 255 },
          convert: (text) => ({ description: text }),
        }),
      ]),
    refuse: showMissing,
    send: async (values, made) => {
      const status = isOk ? STATUS_CLOSED : STATUS_NOT_ACCEPTED;
      // The entered values are spread first, so the properties after them win if a field has the
      // same name.
      const stateInfo = { ...values, inspectionId: id, isOk, rectificationId, status };
      const body = { baseInfo: { inspectionId: id, rectificationId }, stateInfo, records };
      let reply: Written = {};
      // With a waiting review of id 'a' and a new key 'b', the review is sent under 'a' and addAs
      // links 'a' to 'b'. With none waiting, both arguments are 'b'. The reply leaves through the
      // outer variable, since the result of change serves only as a success flag here.
      const submit = async () => {
        // Use the key of a queued review, so that this one replaces it.
        const { id: submitKey = made.submitKey } = (await waitingReview(review)) ?? {};
        const close = formPages.addAs(submitKey, made.submitKey);
        const sending = editSubmitMeasurementReview(storage.loadProject(), review.id, body, submitKey);
        reply = await sending.finally(close);
      };
      // Prepared before sending but called after a success, so a failed submission leaves the
      // readings in place for another try.
      const removeReadings = readingsRemover(id, records);
      if (!(await change(submit, t('提交复查失败')))) return false;
      // Tells the page that the bill was submitted here. Without it, a bill that now loads as
      // passed would replace this form with the notice that nothing has to be submitted.
      onTaken();
      removeReadings();
      // The next review of the bill starts without the data of this one.
      keepReview(undefined);
      closeBill();
      showSubmitted(reply);
      return closeFlow;
    },
    remember: clearEnteredValues,
  });
  // Stands before the early return because React needs the same hooks in every render. Key and
  // verdict must match those given to withEnteredValues, or the stored values are not found again.
  useStoreValues(form, settledUnder, isOk);
  if (!isReady) return <LoadingView />;
  return (
    <FormView form={form} actions={[{ text: t('提交'), tone: 'main', onPress: () => void form.submit() }]}>
      <ResultHeader isOk={isOk} bill={bill.inspectionInfo} />
      <MeasuredItems billId={id} records={records} isReview />
    </FormView>
  );
}

/** The result of a review, and whether another rectification is needed. */
export default function MeasurementReviewResultPage(props: Props) {
  const { navigation, route } = props;
  const { bill, isPassed, review, records, error, retry } = useReview(route.params.id);
  const [isTaken, setIsTaken] = useState(false);
  useSubmitReminder(route.params.id, navigation, route.params.reopened);
  const content = () => {
    if (error || !bill || !records || !review) return <PendingView error={error} onRetry={retry} />;
    // A new key, because another result needs other fields.
    const key = String(judgeBill(records));
    // When a corrected reading turns the verdict from true to false, the key changes from 'true'
    // to 'false' and React mounts a new form. withEnteredValues then brings back the description
    // but not the deadline, which was entered for the other verdict.
    return <ReviewForm key={key} {...props} {...{ bill, review, records }} onTaken={() => setIsTaken(true)} />;
  };
  // A passed bill needs no form, unless it passed through this page's own submission; then the
  // form stays until the flow has closed.
  if (bill && isPassed && !isTaken) {
    return (
      <DetailFrame title={t('复查结果')} onBack={closeFlow}>
        <PassedBill bill={bill} />
      </DetailFrame>
    );
  }
  return (
    <Page navigation={navigation} title={t('复查结果')}>
      {content()}
    </Page>
  );
}
