/*
 * Lets a user rectify or review one bill, or shows that the step is no longer open. The page loads
 * the bill, compares its state with the step from the route and picks a failure, a spinner, the
 * form or the moved-on view. The form either sends its fields or hands the step to another person.
 * Success in both cases calls `onDone`, which sets `isDone` in the page, so the form stays mounted
 * when a reload shows the bill in its next state instead of giving way to the notice.
 */
import { type ComponentType, useState, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { CREATE_TYPE_REVIEW, STATUS_NOT_ACCEPTED, TYPE_NEW_NAME, toBillType, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, lineHeight, space, stateTag } from '#/core/tokens';
import type { BillDetail, BillTypeCode } from '#/services/bills';
import { OfflineStateUtil } from '#/services/network';
import { AppText } from '#/widgets/AppText';
import { LoadingView } from '#/widgets/LoadingView';
import { FailedView } from '#/widgets/lists/FailedView';
import { Toast } from '#/widgets/Toast';
import type { Form, FormNavigation } from '../../forms/engine';
import { DetailLinkRow } from '../../forms/rows/DetailLinkRow';
import { FollowUpForm, FollowUpFrame, useRecordForm } from '../../records';
import {
  assignFollowUp,
  type BillFeature,
  billsChanged,
  type FollowUpInput,
  type FollowUpStep,
  sendFollowUp,
  useBill,
} from '..';
import { assigneesOf, chooseAssignee } from './chooseAssignee';
import { followUpFields } from './followUpFields';

export interface FollowUpParams {
  isRecover?: boolean;
  qualityCheckListId: Id;
  createType: FollowUpStep;
  inspectionType?: BillTypeCode;
}

export interface FollowUpPageProps {
  navigation: Navigator & FormNavigation;
  route: { key: string; name: string; params: FollowUpParams };
}

interface FollowUpSettings {
  feature: BillFeature;
  /** Draws the bill. */
  DetailView: ComponentType<{ detail: BillDetail }>;
  /** What the camera writes on photos of such bills. */
  watermarkOf: (type?: string) => unknown;
}

interface FormProps extends FollowUpSettings {
  navigation: FollowUpPageProps['navigation'];
  page: { key: string; name: string };
  params: FollowUpParams;
  detail: BillDetail;
  onDone: () => void;
}

/** What the fields hold together. */
const inputOf = (form: Form): FollowUpInput => {
  // The form keeps its photos under `files`, while the input for sending wants `photos`. Without
  // any values the result is an empty description and no photos; a description held by the form
  // replaces the default because it is spread later.
  const { files = [], ...values } = form.loadData().values;
  return { description: '', ...values, photos: files as FollowUpInput['photos'] };
};

function StepForm({ feature, DetailView, watermarkOf, navigation, page, params, detail, onDone }: FormProps) {
  const { createType: step, inspectionType } = params;
  const { inspectionInfo: bill } = detail;
  const isReview = step === CREATE_TYPE_REVIEW;
  const { form, isReady } = useRecordForm({
    navigation,
    page,
    params,
    question: 'editing',
    refuse: (problems) => Toast.info(problems.join('\n')),
    makeFields: (made) => followUpFields(made, feature, step, watermarkOf(inspectionType)),
    // The returned value tells the form whether the step was taken. After a refusal the bill is
    // loaded again: if its state has moved on, the page swaps this form for the notice, otherwise
    // the form stays for another try.
    send: async (_values, sent) => {
      const isTaken = await sendFollowUp(feature, step, detail, inputOf(sent), sent.idempotencyKey);
      if (isTaken) onDone();
      // Somebody else may have been faster, or the server's answer has been lost.
      else billsChanged(feature);
      return isTaken;
    },
  });
  // The snapshot is a boolean, so typing in other fields does not draw the page again; only a
  // change to or from "not accepted" does. Returning the object from `inputOf` would not work
  // here, as it is new on each call and React would see a change every time.
  const sendsBack = useSyncExternalStore(form.subscribe, () => inputOf(form).status === STATUS_NOT_ACCEPTED);

  const assign = () =>
    chooseAssignee(feature, step, bill, navigation, async (person) => {
      // A falsy answer ends here, with the form still open and its input kept.
      if (!(await assignFollowUp(feature, step, bill.id, person))) return;
      // Comes before leaving, so that a reload in the meantime cannot replace the form with the
      // notice.
      onDone();
      form.leave();
      storage.goBack(navigation, page.key);
    });
  // Both steps have their own settings, so handing on may be enabled for reviews and not for
  // rectifications.
  const { assignment } = isReview ? feature.config().review : feature.config().rectification;
  // Being enabled is not enough: the button is also left out when the device is offline at the
  // time of drawing.
  const canAssign = assignment.enable && OfflineStateUtil.isOnLine();
  const assignees = assigneesOf(step, bill).map(({ userNameTo }) => userNameTo);
  const submitText = isReview ? (sendsBack ? t('问题退回') : t('问题关闭')) : t('提交');

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!isReady) return <LoadingView />;
  return (
    <FollowUpForm
      form={form}
      details={<DetailView detail={detail} />}
      actions={[
        ...(canAssign ? [{ text: assignment.title || t('分派任务'), onPress: assign }] : []),
        {
          text: submitText,
          tone: sendsBack ? 'return' : 'main',
          onPress: () => void form.submit(),
        },
      ]}
    >
      {assignees.length > 0 && <DetailLinkRow title={t('当前被分派人：')} content={assignees.join()} hideArrow />}
    </FollowUpForm>
  );
}

/** Nothing is left to do for this user; he sees what has happened instead. */
const MovedOn = ({ detail, DetailView }: Pick<FormProps, 'detail' | 'DetailView'>) => (
  <ScrollView contentContainerStyle={styles.movedOn}>
    <AppText role="alert" style={styles.notice}>
      {t('该单据已更新为“{{state}}”，无需再提交', { state: toQcStateShow(detail.inspectionInfo) })}
    </AppText>
    <DetailView detail={detail} />
  </ScrollView>
);

/** The page on which a problem is rectified or reviewed. */
export function BillFollowUpPage({ navigation, route, ...settings }: FollowUpPageProps & FollowUpSettings) {
  const { key, name, params } = route;
  const { createType: step, qualityCheckListId: id, inspectionType } = params;
  const { detail, error, retry } = useBill(settings.feature, { id, inspectionType });
  const [isDone, setIsDone] = useState(false);
  // Serves as the heading and as the value that `toBillType` is compared with below, so it is
  // translated only where it is drawn. A review takes entry 1, any other step entry 0.
  const title = TYPE_NEW_NAME[step === CREATE_TYPE_REVIEW ? 1 : 0];

  const content = () => {
    // A form that is open stays, whatever becomes of a later load.
    if (!detail && error) return <FailedView error={error} onRetry={retry} />;
    if (!detail) return <LoadingView />;
    // False, for example, when a review is opened for a bill that still waits for its
    // rectification.
    const isWaiting = toBillType(detail.inspectionInfo.qcState) === title;
    if (!isWaiting && !isDone) return <MovedOn detail={detail} DetailView={settings.DetailView} />;
    return (
      <StepForm {...settings} {...{ navigation, params, detail }} page={{ key, name }} onDone={() => setIsDone(true)} />
    );
  };
  return (
    <FollowUpFrame title={t(title)} onCancel={() => storage.goBack(navigation)}>
      {content()}
    </FollowUpFrame>
  );
}

const styles = StyleSheet.create({
  movedOn: { width: '100%', maxWidth: 840, alignSelf: 'center', paddingBottom: 24, backgroundColor: color.row },
  notice: {
    marginBottom: 10,
    paddingHorizontal: space.row,
    paddingVertical: 14,
    color: stateTag.waiting.text,
    backgroundColor: stateTag.waiting.ground,
    fontSize: font.value,
    lineHeight: lineHeight(font.value),
  },
});
