/*
 * Runs one follow-up step of a bill, either the rectification or the review, on the shared
 * `StepPage`. The step from the route params selects the title, the tenant's settings, the fields
 * and the buttons. `StepPage` gets callbacks to load the bill, to notice that its state no longer
 * fits the step, and to send the input. Instead of sending it, the user can assign the step to
 * somebody else, which closes the page on success.
 */
import type { ComponentType } from 'react';
import { CREATE_TYPE_REVIEW, STATUS_NOT_ACCEPTED, TYPE_NEW_NAME, toBillType, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { Values } from '#/forms/engine';
import { handOverQuestion, StepPage, type StepPageProps } from '#/records';
import type { BillDetail, BillTypeCode } from '#/services/bills';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { isClientOffline } from '#/transport/network/connection';
import {
  assignFollowUp,
  type BillFeature,
  billsChanged,
  type FollowUpInput,
  type FollowUpStep,
  sendFollowUp,
} from '..';
import { headOf } from '../headOf';
import { roundOf } from '../roundOf';
import { chooseAssignee } from './chooseAssignee';
import { followUpFields } from './followUpFields';

interface FollowUpParams {
  qualityCheckListId: Id;
  /**
   * Decides the whole behaviour of the page: `CREATE_TYPE_REVIEW` means a review, and any other
   * value is treated as a rectification.
   */
  createType: FollowUpStep;
  inspectionType?: BillTypeCode;
}

export type FollowUpPageProps = StepPageProps<FollowUpParams>;

interface FollowUpSettings {
  feature: BillFeature;
  /** Shows the bill. */
  DetailView: ComponentType<{ detail: BillDetail }>;
  /** Returns the text that the camera writes on photos of such bills. */
  watermarkOf: (type?: string) => unknown;
}

/** The input of all fields. */
const inputOf = ({ files = [], ...values }: Values): FollowUpInput => ({
  description: '',
  ...values,
  photos: files as FollowUpInput['photos'],
});

/** The page on which a problem is rectified or reviewed. */
export function BillFollowUpPage(props: FollowUpPageProps & FollowUpSettings) {
  const { navigation, route, feature, DetailView, watermarkOf } = props;
  const { createType: step, qualityCheckListId: id, inspectionType } = route.params;
  const isReview = step === CREATE_TYPE_REVIEW;
  // Kept untranslated, because `obsoleteState` compares it with the result of `toBillType`. Only
  // the `title` prop gets the translated text.
  const title = TYPE_NEW_NAME[isReview ? 1 : 0];
  const { assignment } = isReview ? feature.config().review : feature.config().rectification;

  // Returns the press handler for the assign button, bound to the loaded bill and to the `close`
  // function of the page.
  const assign =
    ({ inspectionInfo }: BillDetail, close: () => void) =>
    () =>
      chooseAssignee(feature, step, inspectionInfo, navigation, async (person) => {
        // The page closes only if the assignment succeeded. Otherwise the bill may have changed
        // meanwhile, so `billsChanged` announces it and the page stays open.
        if (await assignFollowUp(feature, step, inspectionInfo.id, person)) close();
        else billsChanged(feature);
      });

  return (
    <StepPage
      {...{ navigation, route }}
      title={t(title)}
      load={async () => {
        const detail = await feature.loadBill(storage.loadProject(), id, inspectionType);
        // A reply without `inspectionInfo` counts as no bill. The callbacks below read
        // `inspectionInfo` without a check and rely on this.
        return detail?.inspectionInfo && detail;
      }}
      reloadOn={[RECORDS_CHANGED]}
      obsoleteState={({ inspectionInfo }) =>
        toBillType(inspectionInfo.qcState) === title ? undefined : toQcStateShow(inspectionInfo)
      }
      roundOf={(detail) => roundOf(detail, isReview)}
      head={headOf}
      fields={(form, detail) => followUpFields(form, feature, step, detail.inspectionInfo, watermarkOf(inspectionType))}
      send={async (values, detail, submitKey) => {
        // `inputOf` turns the form's `files` into `photos` and supplies an empty description if
        // the user has typed none. `submitKey` comes from `StepPage` and is passed on as it is.
        const isTaken = await sendFollowUp(feature, step, detail, inputOf(values), submitKey);
        // Another user may have been faster, or the server's reply was lost.
        if (!isTaken) billsChanged(feature);
        return isTaken;
      }}
      buttons={({ detail, values, close }) => {
        // The status is written by the verdict field, which only a review has. If the reviewer
        // demands another rectification, the main button reads 问题退回 and has the tone `return`;
        // otherwise it reads 问题关闭 with the tone `main`.
        const sendsBack = inputOf(values).status === STATUS_NOT_ACCEPTED;
        // Assigning needs the tenant's setting and a connection. Offline the button is left out,
        // while the submit button remains.
        const canAssign = assignment.enable && !isClientOffline();
        return [
          ...(canAssign
            ? [
                {
                  text: assignment.title || t('分派任务'),
                  question: handOverQuestion(values),
                  onPress: assign(detail, close),
                },
              ]
            : []),
          {
            text: isReview ? (sendsBack ? t('问题退回') : t('问题关闭')) : t('提交'),
            tone: sendsBack ? 'return' : 'main',
          },
        ];
      }}
      Details={DetailView}
    />
  );
}
