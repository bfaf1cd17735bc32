import {
  BILL_TYPE_ITEM_QUALIFIED_MANUAL,
  BILL_TYPE_ITEM_SUBMIT,
  CREATE_TYPE_RECTIFY,
  QC_STATE_MEASUREMENT_QUALIFIED,
  QC_STATE_QUALIFIED,
  QC_STATE_STAGED,
  QC_STATE_UNQUALIFIED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  TYPE_NEW_NAME,
} from '#/core/constants';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { serverId } from '#/offline/waitingForms/findUnsentForm';
import {
  type ActionTable,
  actionsIn,
  deleteAction,
  type Offer,
  type RecordAction,
  sendFromCard,
  waitingActions,
} from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import { isMe, isRectificationAssignment } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { Written } from '#/services/bills/slots';
import {
  createDeleteMeasurementInspection,
  type MeasurementInfo,
  qualifiedMeasurementInspection,
} from '#/services/measurement';
import { presentPlace } from '#/services/tenant/place';
import { isDeleted } from '#/transport/RequestError';
import { RequestError } from '#/transport/request';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { judgeBill } from '../judging';
import { measurementsChanged } from './changes';
import { hasUnsaved, readingsRemover } from './keptReadings';
import { afterSending, discardForm, dropForm, loadBill, loadWaitingForm, type OpenedBill } from './loadBill';
import { noRectification } from './noRectification';
import { describeBill, sendMeasured } from './sendMeasured';
import { placeOf } from './texts';
import { closeBill } from './useMeasurement';

/** Runs a change of a bill while the page is blocked. Returns whether it succeeded, and shows an error if not. */
export async function change(work: () => Promise<unknown>, failure: string): Promise<boolean> {
  Toast.loading('', 0);
  try {
    await work();
  } catch (error) {
    logError('measurement', error);
    Toast.hide();
    showFailure(reasonOf(error, failure));
    // Another user may have changed the bill, or the server's reply was lost. So reload the bills in any case.
    measurementsChanged();
    return false;
  }
  Toast.hide();
  measurementsChanged();
  return true;
}

const removeBill = async (bill: MeasurementInfo, projectId: Id = storage.loadProject()): Promise<boolean> => {
  const id = serverId(bill.id);
  let reply: Written = {};
  const erase = async () => {
    const waiting = await loadWaitingForm(id);
    // Queued readings stay until the bill is deleted, because the deletion may be undone.
    const replaced = waiting?.isDraft ? undefined : waiting?.id;
    try {
      if (!isLocalId(id)) reply = await createDeleteMeasurementInspection(projectId, id, replaced, describeBill(bill));
    } catch (error) {
      // Another user has already deleted the bill.
      if (!isDeleted(error)) throw error;
    }
    const left = reply.isQueued ? undefined : await loadWaitingForm(id);
    if (left) await (isLocalId(id) ? discardForm(left) : dropForm(left));
  };
  const removeReadings = readingsRemover(bill.id, bill.items);
  const isGone = await change(erase, t('删除检查单失败'));
  if (isGone) {
    closeBill();
    removeReadings();
  }
  if (reply.isQueued) showSubmitted(reply);
  return isGone;
};

/** Deletes a bill that is still being measured. */
export const removalOfDraft = (bill: MeasurementInfo, onRemoved: () => void): RecordAction => ({
  ...deleteAction(async () => {
    if (await removeBill(bill)) onRemoved();
  }),
  question: {
    title: t('要删除当前实测实量单据吗？'),
    text: t('删除后对应的测量细项及数据也将一并删除'),
    confirm: t('删除'),
  },
});

const setQualified = async (bill: MeasurementInfo, projectId: Id = storage.loadProject()) => {
  let reply: Written = {};
  const decide = async () => {
    reply = await qualifiedMeasurementInspection(projectId, bill.id, describeBill(bill));
    // A queued review is no longer needed.
    const begun = reply.isQueued ? undefined : await loadWaitingForm(bill.id);
    if (begun?.isDraft) await dropForm(begun);
  };
  if ((await change(decide, t('操作失败'))) && reply.isQueued) showSubmitted(reply);
};

/**
 * Submits a measured bill with the rectification that was entered before. If items have failed and none was entered, or
 * its deadline has passed since, opens the page for it instead. The key depends on the `shown` bill, so that a second
 * press submits nothing new.
 */
export async function submitBill(opened: OpenedBill, shown = opened): Promise<boolean> {
  const { id, items, ...bill } = opened.inspectionInfo;
  const { needRectification, lastRectificationDate, constructionCompanyId, constructionCompanyName } = bill;
  const { responsibleUserId, responsibleUserName, responsibleUserTitle } = bill;
  if (await hasUnsaved(id, items)) return false;
  const isOk = judgeBill(items);
  if (isOk === null) {
    Toast.info(t('请填写完整测量信息'), 2);
    return false;
  }
  if (!isOk && (!needRectification || daysFromToday(lastRectificationDate) < 0)) {
    storage.pushNext(null, 'MeasurementResultPage', { id });
    return false;
  }
  const deadline = { needRectification, lastRectificationDate, constructionCompanyId, constructionCompanyName };
  const person = { responsibleUserId, responsibleUserName, responsibleUserTitle };
  // The bill may still contain the rectification of an item that was removed or measured again since.
  const stateInfo = { isOk, ...(isOk ? noRectification : { ...deadline, ...person }) };
  const submitKey = `measurement-${id}-${shown.inspectionInfo.updateTime}`;
  let reply: Written = {};
  const submit = async () => {
    reply = await sendMeasured(opened, { stateInfo }, submitKey);
  };
  const removeReadings = readingsRemover(id, items);
  if (!(await change(submit, t('提交测量数据失败')))) return false;
  closeBill();
  removeReadings();
  showSubmitted(reply);
  return true;
}

/** The bills in a list contain neither the deadline nor the responsible person, so load the whole bill. */
async function submitFromList(bill: MeasurementInfo): Promise<void> {
  if (judgeBill(bill.items) === null) return Toast.info(t('请填写完整测量信息'), 2);
  const place = presentPlace();
  const load = async () => {
    const detail = await loadBill(place.projectId, bill.id);
    place.check();
    if (!detail) throw new RequestError(t('加载失败'));
    return detail;
  };
  const send = async (): Promise<boolean> => {
    Toast.loading('', 60);
    try {
      const detail = await load();
      Toast.hide();
      return await submitBill(detail);
    } catch (error) {
      logError('measurement', error);
      Toast.fail(t('获取单据详情失败'), 2);
      return false;
    }
  };
  await sendFromCard(bill, send, async () => ({
    qcState: afterSending(await load()).inspectionInfo.qcState,
  }));
}

/** Whether the user can continue measuring this bill: only its creator can, until it is submitted. */
export const mayContinue = ({ qcState, inspectionType = '', creatorId }: MeasurementInfo): boolean =>
  qcState === QC_STATE_STAGED &&
  ['', 'inspection', 'measurement'].includes(inspectionType) &&
  predicates.isMeasurementCheckCreate() &&
  isMe(creatorId);

const openRectification = ({ id }: MeasurementInfo): void =>
  storage.pushNext(null, 'MeasurementRectificationCreatePage', {
    qualityCheckListId: id,
    createType: CREATE_TYPE_RECTIFY,
  });

interface Place {
  /** The project of the bill, if it isn't the current one. */
  projectId?: Id;
  /** Called when the bill was deleted. Only set on the page of the bill. */
  onRemoved?: () => void;
}

/** The user's actions for a bill, on its card or on its page. */
export const billActions = (bill: MeasurementInfo, { projectId, onRemoved }: Place = {}): RecordAction[] => {
  const waiting = waitingActions('measurement', bill.id, onRemoved);
  if (waiting) return waiting;
  const remove: Offer<MeasurementInfo> = ({ qcState }) =>
    predicates.isMeasurementCheckDelete(qcState) &&
    deleteAction(async () => {
      if (await removeBill(bill, projectId)) onRemoved?.();
    }, placeOf(bill));
  // In a list, users can delete only their own drafts. On the page of a draft, only their rights matter.
  const removeDraft: Offer<MeasurementInfo> = ({ creatorId }) => (onRemoved || isMe(creatorId)) && remove(bill);
  const submit: Offer<MeasurementInfo> = ({ creatorId }) =>
    isMe(creatorId) &&
    predicates.isMeasurementCheckCreate() && {
      text: t(BILL_TYPE_ITEM_SUBMIT),
      tone: 'second',
      // A card doesn't show the whole bill, so ask before it is submitted.
      question: judgeBill(bill.items)
        ? { title: t('是否提交该单据？'), text: placeOf(bill), confirm: t('提交') }
        : undefined,
      onPress: () => void submitFromList(bill),
    };
  const qualify: Offer<MeasurementInfo> = () =>
    predicates.isMeasurementSetQualified() && {
      text: t(BILL_TYPE_ITEM_QUALIFIED_MANUAL),
      tone: 'second',
      question: {
        title: t('是否确认设为合格？'),
        text: t('设为合格后，数据不可恢复哦！'),
        confirm: t('设为合格'),
      },
      onPress: () => void setQualified(bill, projectId),
    };
  const qualifyDraft: Offer<MeasurementInfo> = () => onRemoved && qualify(bill);
  const rectify: Offer<MeasurementInfo> = (one) =>
    predicates.isMeasurementCreateRectify() &&
    (isMe(one.responsibleUserId) || isRectificationAssignment(one)) && {
      text: t(TYPE_NEW_NAME[0]),
      tone: 'main',
      onPress: () => openRectification(one),
    };
  const review: Offer<MeasurementInfo> = (one) =>
    predicates.isMeasurementCreateReview() &&
    isMe(one.creatorId) && {
      text: t(TYPE_NEW_NAME[1]),
      tone: 'main',
      onPress: () => storage.pushNext(null, 'MeasurementReviewCreatePage', { item: { value: one } }),
    };
  const table: ActionTable<MeasurementInfo> = {
    [QC_STATE_STAGED]: [removeDraft, qualifyDraft, submit],
    [QC_STATE_UNRECTIFIED]: [remove, qualify, rectify],
    [QC_STATE_UNREVIEWED]: [remove, qualify, review],
    [QC_STATE_UNQUALIFIED]: [remove, qualify],
    [QC_STATE_QUALIFIED]: [remove],
    [QC_STATE_MEASUREMENT_QUALIFIED]: [remove],
    other: [remove],
  };
  return actionsIn(table, bill.qcState, bill);
};
