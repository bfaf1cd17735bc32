import {
  QC_STATE_ACCEPTED,
  QC_STATE_MEASUREMENT_QUALIFIED,
  QC_STATE_Q_DELETE,
  QC_STATE_Q_EDIT_SUBMIT,
  QC_STATE_Q_NEW_SUBMIT,
  QC_STATE_QUALIFIED,
  QC_STATE_REPAIR_NEW_SUBMIT,
  QC_STATE_REVIEW_NEW_SUBMIT,
  QC_STATE_REVIEWED,
  QC_STATE_STAGED,
  QC_STATE_SYNC_FAILED,
  QC_STATE_UNQUALIFIED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  STATUS_NOT_ACCEPTED,
} from '#/core/constants';
import { type Id, isLocalId, isOneOfIds, localId, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import type { BillDetail, BillInfo, ProgressInfo } from '#/services/bills';
import { needsMoreReviews } from '#/services/bills/needsMoreReviews';
import { unseenStep } from '#/services/bills/unseenSteps';
import type { MeasurementBody, MeasurementInfo } from '#/services/measurement';
import { changedInfo } from '#/services/measurement/changes';
import { PATROL } from '#/services/patrols';
import { idIn } from '#/transport/receipt';
import { type FormTask, isRefused, isSent, projectQueues } from '../projectQueues';
import { loadUnsentForm, serverId } from '../waitingForms/findUnsentForm';
import { detailPath, isDeletion, isMissingFrom, sentForms } from './knownRecords';
import { isMe } from './selectBills';

/** The forms about records of one type that are not sent yet, in the order in which they were written. */
export const waitingForms = async (dataType: string, queues = projectQueues()): Promise<FormTask[]> => {
  await queues.loadForms();
  return queues.formDataTask.taskItems.filter((form) => form.dataType === dataType && !isSent(form));
};

/**
 * The changes of the user that the server has not returned yet: first those that it has stored, then those that wait.
 */
export const unseenForms = async (dataType: string): Promise<FormTask[]> => [
  ...(await sentForms(dataType)),
  ...(await waitingForms(dataType)),
];

const isNew = ({ method, formId }: FormTask) => !formId && method.toUpperCase() === 'POST';

/** The state of a bill after a form. Undefined for an unfinished review, or for a delegation. */
const stateAfter = ({ method, url, isDraft }: FormTask): string | undefined => {
  if (method.toUpperCase() === 'DELETE') return QC_STATE_Q_DELETE;
  if (url.endsWith('/assignment')) return undefined;
  if (url.endsWith('/qualified')) return QC_STATE_MEASUREMENT_QUALIFIED;
  if (/Rectification\/|\/rectification$/.test(url)) return QC_STATE_REPAIR_NEW_SUBMIT;
  if (/Reviews|\/review$/.test(url)) return isDraft ? undefined : QC_STATE_REVIEW_NEW_SUBMIT;
  return isDraft ? QC_STATE_STAGED : QC_STATE_Q_EDIT_SUBMIT;
};

/**
 * Applies the values of a form to a bill. Forms have null for missing values, like the server. Measurements come in
 * parts, some of which may be known already.
 */
const withFormValues = <Bill extends object>(bill: Bill, { dataType, body = {}, record = body }: FormTask): Bill =>
  dataType === 'measurement' ? changedInfo(bill, body) : (withoutNulls({ ...bill, ...record }) as Bill);

/** The bill of a form, as the page of the form had it. Used if the device has no copy. */
export const billOnPage = ({ formId, page }: FormTask): BillDetail | undefined => {
  const about = page?.about as Partial<BillDetail> | undefined;
  return sameId(about?.inspectionInfo?.id, formId) ? (about as BillDetail) : undefined;
};

/** The state that the server gives a bill after it has stored a form, as far as the form itself decides that. */
const stateOnServer = ({ dataType, body = {}, record = body }: FormTask, waiting: string, bill: BillInfo): string => {
  const { status, stateInfo } = body as { status?: string; stateInfo?: MeasurementBody['stateInfo'] };
  const { inspectionType, needRectification } = { ...bill, ...record };
  // The request for a patrol itself says whether it is only saved as a draft.
  const isSavedPatrol = dataType === PATROL && Object(body).qcState === QC_STATE_STAGED;
  if (waiting === QC_STATE_STAGED || isSavedPatrol) return QC_STATE_STAGED;
  if (waiting === QC_STATE_MEASUREMENT_QUALIFIED) return QC_STATE_QUALIFIED;
  if (waiting === QC_STATE_REPAIR_NEW_SUBMIT) return QC_STATE_UNREVIEWED;
  if (dataType === 'measurement') {
    if (stateInfo?.isOk) return QC_STATE_QUALIFIED;
    return stateInfo?.needRectification ? QC_STATE_UNRECTIFIED : QC_STATE_UNQUALIFIED;
  }
  if (waiting === QC_STATE_REVIEW_NEW_SUBMIT) {
    if (status === STATUS_NOT_ACCEPTED) return QC_STATE_UNRECTIFIED;
    return needsMoreReviews(bill) ? QC_STATE_UNREVIEWED : QC_STATE_REVIEWED;
  }
  if (inspectionType !== 'practice' && needRectification !== false) return QC_STATE_UNRECTIFIED;
  return inspectionType.startsWith('acceptance') ? QC_STATE_ACCEPTED : QC_STATE_REVIEWED;
};

const stateWith = (form: FormTask, waiting: string, bill: object): string => {
  if (isSent(form)) return stateOnServer(form, waiting, bill as BillInfo);
  return !form.isDraft && isRefused(form) ? QC_STATE_SYNC_FAILED : waiting;
};

/** A bill that the server has not returned yet. */
const infoOf = (form: FormTask): BillInfo => {
  const { id, url, ctime, isDraft, retData } = form;
  // The address of a patrol contains its type, and the task for which it was made.
  const inspectionType = /projectInspections\/(\w+)/.exec(url)?.[1] ?? 'inspection';
  const taskItemId = /[?&]taskItemId=(\w+)/.exec(url)?.[1];
  const bill = withFormValues({ inspectionType, ...(taskItemId && { taskItemId }) } as BillInfo, form);
  return {
    ...bill,
    id: (isSent(form) && idIn(retData)) || localId(id),
    qcState: stateWith(form, isDraft ? QC_STATE_STAGED : QC_STATE_Q_NEW_SUBMIT, bill),
    creatorId: storage.getMemberId(),
    creatorName: storage.loadUserInfo()?.accountInfo?.name,
    inspectionDate: ctime,
    createTime: ctime,
    commitTime: ctime,
    updateTime: ctime,
  };
};

/** The same for the fields that lists show. */
const billAfter = <Bill extends { id: Id }>(bill: Bill, form: FormTask, qcState: string): Bill => ({
  ...([QC_STATE_Q_EDIT_SUBMIT, QC_STATE_STAGED].includes(qcState) ? withFormValues(bill, form) : bill),
  ...(qcState === QC_STATE_MEASUREMENT_QUALIFIED && { isOk: true, isManualSet: true }),
  id: bill.id,
  qcState: stateWith(form, qcState, bill),
  updateTime: form.ctime,
});

/**
 * The forms that a bill does not contain yet: those that wait, and those that were sent since the server last returned
 * the bill.
 */
const formsFor = (bill: { id: Id; updateTime?: number }, forms: readonly FormTask[]): FormTask[] =>
  forms.filter((form) => sameId(form.formId, bill.id) && (!isSent(form) || isMissingFrom(form, bill)));

const hasDeletion = (forms: readonly FormTask[]): boolean => forms.some((form) => isSent(form) && isDeletion(form));

/** The bills of a list as they will be after everything that waits is sent, including new ones. */
export const withForms = <Bill extends { id: Id; qcState?: string; updateTime?: number }>(
  bills: readonly Bill[],
  forms: readonly FormTask[],
): (Bill | BillInfo)[] => {
  const isNamed = isOneOfIds(forms.map(({ formId }) => formId));
  const isListed = isOneOfIds(bills.map(({ id }) => id));
  const made = forms
    .filter((form) => isNew(form) && !hasCreatedOne(form, bills))
    .map(infoOf)
    .filter(({ id }) => !isListed(id));
  const known = [...made, ...bills].flatMap((bill) => {
    if (!isNamed(bill.id)) return bill;
    const about = formsFor(bill, forms);
    if (hasDeletion(about)) return [];
    return about.reduce((changed, form) => {
      const qcState = stateAfter(form);
      return qcState ? billAfter(changed, form, qcState) : changed;
    }, bill);
  });
  return known.sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0));
};

/** The largest expected difference between the clocks of the server and the device, in milliseconds. */
const CLOCKS = 10 * 60_000;

/** The items of a measurement. Several may be begun at the same place within minutes. */
const itemsOf = ({ items = [] }: Pick<MeasurementInfo, 'items'>): string =>
  items.map(({ itemName }) => itemName).join();

/** Whether a form whose reply was lost has created one of these bills: one with the same values, from the same time. */
const hasCreatedOne = (form: FormTask, listed: readonly Partial<BillInfo>[]): boolean => {
  if (!form.isUnanswered) return false;
  const made = withFormValues({}, form);
  const values = Object.entries(made).filter(([, value]) => value !== undefined && typeof value !== 'object');
  return listed.some(
    (bill) =>
      isMe(bill.creatorId) &&
      Math.abs((bill.createTime ?? 0) - form.ctime) < CLOCKS &&
      (form.dataType !== 'measurement' || itemsOf(bill as object) === itemsOf(made)) &&
      values.every(([name, value]) => String(Object(bill)[name] ?? value) === String(value)),
  );
};

/** The new bills that the server does not know yet, except those that it already lists. */
export const newBills = async (dataType: string, listed: readonly BillInfo[]): Promise<BillInfo[]> =>
  (await waitingForms(dataType)).filter((form) => isNew(form) && !hasCreatedOne(form, listed)).map(infoOf);

/** The step that a form adds to a bill. */
const stepOf = (form: FormTask, qcState: string, bill: BillInfo): ProgressInfo | undefined => {
  const billType = { [QC_STATE_REPAIR_NEW_SUBMIT]: '整改', [QC_STATE_REVIEW_NEW_SUBMIT]: '复查' }[qcState];
  if (!billType) return undefined;
  const { stateInfo, records, ...own } = form.body as Partial<ProgressInfo> & MeasurementBody;
  return {
    ...own,
    ...(records && { ...stateInfo, items: records }),
    // The server has given the step an id, but has not returned it yet.
    id: isSent(form) ? unseenStep(detailPath(form.dataType ?? '', bill), bill).id : 0,
    billType: billType as ProgressInfo['billType'],
    handlerId: storage.getMemberId(),
    handlerName: storage.loadUserInfo()?.accountInfo?.name,
    handleDate: form.ctime,
    commitTime: form.ctime,
  };
};

/** The same for one bill with its history. The bill may exist only on this device. */
export const detailWithForms = (
  id: Id,
  stored: BillDetail | undefined,
  forms: readonly FormTask[],
): BillDetail | undefined => {
  const makes = (form: FormTask) =>
    isNew(form) && [localId(form.id), idIn(form.retData)].some((one) => sameId(one, id));
  const own = stored ? undefined : forms.find(makes);
  const known = own ? { inspectionInfo: infoOf(own), progressInfos: [] } : stored;
  if (!known) return undefined;
  // The server has not returned a new record yet, so all later forms about it count.
  const about = own
    ? forms.filter(({ formId }) => sameId(formId, id))
    : formsFor({ ...known.inspectionInfo, id }, forms);
  if (hasDeletion(about)) return undefined;
  return about.reduce((detail, form) => {
    const qcState = stateAfter(form);
    if (!qcState) return detail;
    const inspectionInfo = billAfter(detail.inspectionInfo, form, qcState);
    const step = stepOf(form, qcState, { ...inspectionInfo, updateTime: undefined });
    return { inspectionInfo, progressInfos: [...(detail.progressInfos ?? []), ...(step ? [step] : [])] };
  }, known);
};

/** A bill as it will be after a form about it is sent. */
export const detailAfter = (bill: BillDetail, form: FormTask): BillDetail =>
  detailWithForms(bill.inspectionInfo.id, isNew(form) ? undefined : bill, [form]) ?? bill;

/** A record that was created on this device: its waiting form, or the id that the server has given it. */
export const localRecord = async (dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => {
  const form = isLocalId(id) ? await loadUnsentForm(dataType, id) : undefined;
  return form ? { id, detail: detailWithForms(id, undefined, [form]) } : { id: serverId(id) };
};
