import { useRef } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { FormNavigation, Values } from '#/pages/common/forms/engine';
import { FormView, type RecordAction, useRecordForm } from '#/pages/common/records';
import {
  editSaveMeasurementInspection,
  editSubmitMeasurementInspection,
  type MeasurementInfo,
} from '#/services/measurement';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { Page } from '#/widgets/Page';
import { Toast } from '#/widgets/Toast';
import { change, removalOfDraft } from '../bill/billActions';
import { noRectification } from '../bill/noRectification';
import { useMeasurement } from '../bill/useMeasurement';
import { judgeBill } from '../judging';
import { forgetReadings } from '../record/keptReadings';
import { closeFlow } from './openResult';
import { ResultHeader } from './ResultHeader';
import { rectifyFields } from './rectifyFields';

interface Props {
  navigation: Navigator & FormNavigation;
  /** `edit` changes only what has to be rectified. */
  route: { key: string; name: string; params: { id: Id; edit?: boolean; isRecover?: boolean } };
}

function ResultForm({ navigation, route, bill }: Props & { bill: MeasurementInfo }) {
  const { id, edit = false } = route.params;
  const isOk = judgeBill(bill.items);
  const isFinal = useRef(false);

  const send = async ({ needRectification, ...values }: Values) => {
    const stateInfo = {
      inspectionId: id,
      isOk,
      ...(needRectification ? { ...values, needRectification: true } : noRectification),
    };
    const project = storage.loadProject();
    if (!isFinal.current) {
      const save = () => editSaveMeasurementInspection(project, id, { stateInfo });
      if (!(await change(save, t('保存测量数据失败')))) return false;
      Toast.success(t('保存成功'), 1);
      return true;
    }
    const submit = () => editSubmitMeasurementInspection(project, id, { stateInfo }, form.submitKey);
    if (!(await change(submit, t('提交测量数据失败')))) return false;
    forgetReadings(id, bill.items);
    Toast.success(t('提交成功'), 1);
    return closeFlow;
  };
  const { form, isReady } = useRecordForm({
    navigation,
    page: { key: route.key, name: route.name },
    params: route.params,
    question: 'editing',
    makeFields: (made) => (isOk === true ? [] : rectifyFields(made, bill, edit || Boolean(bill.needRectification))),
    refuse: (names) => Toast.info(t('您还未选择{{names}}!', { names: names.join('、') }), 2),
    send,
  });
  const press = (final: boolean) => () => {
    isFinal.current = final;
    void form.submit();
  };
  const remove = removalOfDraft(bill, () => {
    form.leave();
    closeFlow();
  });
  const save: RecordAction = { text: t('保存'), tone: edit ? 'main' : 'second', onPress: press(false) };
  if (!isReady) return <LoadingView />;
  return (
    <FormView
      form={form}
      actions={edit ? [save] : [remove, save, { text: t('提交'), tone: 'main', onPress: press(true) }]}
    >
      {!edit && <ResultHeader isOk={isOk} />}
    </FormView>
  );
}

/** The outcome of a measurement, and what becomes of what failed. */
export default function MeasurementResultPage(props: Props) {
  const { navigation, route } = props;
  const { id, edit } = route.params;
  const { bill, error, retry } = useMeasurement(id);
  return (
    <Page navigation={navigation} title={edit ? t('整改信息') : t('测量结果')}>
      {bill ? (
        <ResultForm {...props} bill={bill.inspectionInfo} />
      ) : error ? (
        <FailedView error={error} onRetry={retry} />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}
