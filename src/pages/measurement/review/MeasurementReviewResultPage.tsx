import { useState } from 'react';
import { STATUS_CLOSED, STATUS_NOT_ACCEPTED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { FormNavigation } from '#/pages/common/forms/engine';
import { viewField } from '#/pages/common/forms/viewField';
import { DetailFrame, FormView, useRecordForm } from '#/pages/common/records';
import { editSubmitMeasurementReview, type MeasurementItemRecord } from '#/services/measurement';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { Page } from '#/widgets/Page';
import { Toast } from '#/widgets/Toast';
import { change } from '../bill/billActions';
import { PassedBill } from '../detail/PassedBill';
import { judgeBill } from '../judging';
import { forgetReadings } from '../record/keptReadings';
import { closeFlow } from '../result/openResult';
import { ResultHeader } from '../result/ResultHeader';
import { deadlineField } from '../result/rectifyFields';
import { keepReview, useReview } from './useReview';

interface Props {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: { id: Id; isRecover?: boolean } };
}

interface FormProps extends Props {
  reviewId: Id;
  rectificationId: Id;
  records: MeasurementItemRecord[];
  description?: string;
  onTaken: () => void;
}

function ReviewForm({ navigation, route, reviewId, rectificationId, records, description, onTaken }: FormProps) {
  const { id } = route.params;
  const isOk = judgeBill(records);
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    question: 'editing',
    makeFields: () => [
      deadlineField(false),
      viewField('TextareaView', {
        dataKey: 'description',
        value: description,
        props: { title: t('备注信息'), placeholder: t('文字描述...'), maxLength: 255 },
        convert: (text) => ({ description: text }),
      }),
    ],
    refuse: (names) => Toast.info(t('您还未选择{{names}}!', { names: names.join('、') }), 2),
    send: async (values, { submitKey }) => {
      const status = isOk ? STATUS_CLOSED : STATUS_NOT_ACCEPTED;
      const stateInfo = { ...values, inspectionId: id, isOk, rectificationId, status };
      const submit = () =>
        editSubmitMeasurementReview(storage.loadProject(), reviewId, { stateInfo, records }, submitKey);
      if (!(await change(submit, t('提交复查失败')))) return false;
      onTaken();
      forgetReadings(id, records);
      // The next review of the bill begins anew.
      keepReview(undefined);
      Toast.success(t('提交成功'), 1);
      return closeFlow;
    },
  });
  if (!isReady) return <LoadingView />;
  return (
    <FormView form={form} actions={[{ text: t('提交'), tone: 'main', onPress: () => void form.submit() }]}>
      <ResultHeader isOk={isOk} />
    </FormView>
  );
}

/** The outcome of measuring again, and whether something is still to be mended. */
export default function MeasurementReviewResultPage(props: Props) {
  const { navigation, route } = props;
  const { bill, isPassed, review, records, error, retry } = useReview(route.params.id);
  const [isTaken, setIsTaken] = useState(false);
  const content = () => {
    if (error) return <FailedView error={error} onRetry={retry} />;
    if (!bill || !records || !review?.id) return <LoadingView />;
    const { id: reviewId, description } = review;
    const rectificationId = bill.progressInfos.at(-1)?.id ?? 0;
    const onTaken = () => setIsTaken(true);
    return <ReviewForm {...props} {...{ reviewId, rectificationId, records, description, onTaken }} />;
  };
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
