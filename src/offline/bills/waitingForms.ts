import {
  QC_STATE_MEASUREMENT_QUALIFIED,
  QC_STATE_Q_DELETE,
  QC_STATE_Q_EDIT_SUBMIT,
  QC_STATE_Q_NEW_SUBMIT,
  QC_STATE_REPAIR_NEW_SUBMIT,
  QC_STATE_REVIEW_NEW_SUBMIT,
  QC_STATE_STAGED,
  QC_STATE_SYNC_FAILED,
} from '#/core/constants';
import { type Id, isLocalId, localId, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import type { BillDetail, BillInfo, ProgressInfo } from '#/services/bills';
import { changedBy } from '#/services/bills/write';
import type { MeasurementBody } from '#/services/measurement';
import { changedInfo } from '#/services/measurement/changes';
import { serverId, waitingForm } from '../forms/waitingForm';
import { type FormTask, isRefused, isSent, projectQueues } from '../projectQueues';

/** The forms about the records of a kind, in the order in which they were written. */
const formsOf = async (dataType: string): Promise<FormTask[]> => {
  const queues = projectQueues();
  await queues.loadForms();
  return queues.formDataTask.taskItems.filter((form) => form.dataType === dataType);
};

/** Those that have still to reach the server. */
export const waitingForms = async (dataType: string): Promise<FormTask[]> =>
  (await formsOf(dataType)).filter((form) => !isSent(form));

/** Those of which the copies on the device know nothing: also what was sent just before the network was gone again. */
export const formsAhead = async (dataType: string): Promise<FormTask[]> =>
  (await formsOf(dataType)).filter((form) => !isSent(form) || form.isCopyOld);

const isNew = ({ method, formId }: FormTask) => !formId && method.toUpperCase() === 'POST';

/** What a form will have done to its bill; nothing for a review that was only begun, or one that hands a task on. */
const stateAfter = ({ method, url, isDraft }: FormTask): string | undefined => {
  if (method.toUpperCase() === 'DELETE') return QC_STATE_Q_DELETE;
  if (url.endsWith('/assignment')) return undefined;
  if (url.endsWith('/qualified')) return QC_STATE_MEASUREMENT_QUALIFIED;
  if (/Rectification\/|\/rectification$/.test(url)) return QC_STATE_REPAIR_NEW_SUBMIT;
  if (/Reviews|\/review$/.test(url)) return isDraft ? undefined : QC_STATE_REVIEW_NEW_SUBMIT;
  return isDraft ? QC_STATE_STAGED : QC_STATE_Q_EDIT_SUBMIT;
};

/**
 * What a bill says with the words of a form, which writes null for what is missing, as the server does. Measurements come
 * in parts, of which some may be known already.
 */
const withWords = <Bill extends object>(bill: Bill, { dataType, body = {}, record = body }: FormTask): Bill =>
  dataType === 'measurement' ? changedInfo(bill, body) : (withoutNulls({ ...bill, ...record }) as Bill);

/** The bill that a form is about as its page had it, where the device has no copy. */
export const billWith = ({ formId, page }: FormTask): BillDetail | undefined => {
  const about = page?.about as Partial<BillDetail> | undefined;
  return sameId(about?.inspectionInfo?.id, formId) ? (about as BillDetail) : undefined;
};

/** A bill whose form is on this device alone. */
const infoOf = (form: FormTask): BillInfo => {
  const { id, url, ctime, isDraft } = form;
  // Patrols say in their address of which kind they are.
  const inspectionType = /projectInspections\/(\w+)/.exec(url)?.[1] ?? 'inspection';
  return {
    ...withWords({ inspectionType } as BillInfo, form),
    id: localId(id),
    qcState: isDraft ? QC_STATE_STAGED : isRefused(form) ? QC_STATE_SYNC_FAILED : QC_STATE_Q_NEW_SUBMIT,
    creatorId: storage.loadTenant(),
    creatorName: storage.loadUserInfo()?.accountInfo?.name,
    inspectionDate: ctime,
    createTime: ctime,
    commitTime: ctime,
    updateTime: ctime,
  };
};

/** The same for what lists show of it. */
const after = <Bill extends { id: Id }>(bill: Bill, form: FormTask, qcState: string): Bill => ({
  ...([QC_STATE_Q_EDIT_SUBMIT, QC_STATE_STAGED].includes(qcState) ? withWords(bill, form) : bill),
  ...(qcState === QC_STATE_MEASUREMENT_QUALIFIED && { isOk: true, isManualSet: true }),
  id: bill.id,
  qcState: !form.isDraft && isRefused(form) ? QC_STATE_SYNC_FAILED : qcState,
  updateTime: form.ctime,
});

/** The bills of a list as they will be once everything that waits here is sent, new ones among them. */
export const withForms = <Bill extends { id: Id; qcState?: string; updateTime?: number }>(
  bills: readonly Bill[],
  forms: readonly FormTask[],
): (Bill | BillInfo)[] => {
  const changed = bills.map((bill) => {
    const form = forms.findLast(({ formId }) => sameId(formId, bill.id));
    const qcState = form && stateAfter(form);
    return qcState ? after(bill, form, qcState) : bill;
  });
  const added = forms.filter(isNew).map(infoOf);
  return [...added, ...changed].sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0));
};

/** The bills that the server has not heard of yet. */
export const newBills = async (dataType: string): Promise<BillInfo[]> =>
  (await waitingForms(dataType)).filter(isNew).map(infoOf);

/** The step of a bill that a form is about. */
const stepOf = (form: FormTask, qcState: string): ProgressInfo | undefined => {
  const billType = { [QC_STATE_REPAIR_NEW_SUBMIT]: '整改', [QC_STATE_REVIEW_NEW_SUBMIT]: '复查' }[qcState];
  if (!billType) return undefined;
  const { stateInfo, records, ...own } = form.body as Partial<ProgressInfo> & MeasurementBody;
  return {
    ...own,
    ...(records && { ...stateInfo, items: records }),
    id: 0,
    billType: billType as ProgressInfo['billType'],
    handlerId: storage.loadTenant(),
    handlerName: storage.loadUserInfo()?.accountInfo?.name,
    handleDate: form.ctime,
    commitTime: form.ctime,
  };
};

/** The same for one bill with its history, which may be known here alone. */
export const detailWithForms = (
  id: Id,
  stored: BillDetail | undefined,
  forms: readonly FormTask[],
): BillDetail | undefined => {
  const makes = (form: FormTask) =>
    isNew(form) && [localId(form.id), changedBy(undefined, undefined, form.retData)?.id].some((one) => sameId(one, id));
  const own = stored ? undefined : forms.find(makes);
  if (own) return { inspectionInfo: infoOf(own), progressInfos: [] };
  if (!stored) return undefined;
  return forms
    .filter(({ formId }) => sameId(formId, id))
    .reduce((detail, form) => {
      const qcState = stateAfter(form);
      if (!qcState) return detail;
      const step = stepOf(form, qcState);
      const inspectionInfo = after(detail.inspectionInfo, form, qcState);
      return { inspectionInfo, progressInfos: [...(detail.progressInfos ?? []), ...(step ? [step] : [])] };
    }, stored);
};

/** A bill as it will be once a form about it is sent. */
export const detailAfter = (bill: BillDetail, form: FormTask): BillDetail =>
  detailWithForms(bill.inspectionInfo.id, isNew(form) ? undefined : bill, [form]) ?? bill;

/** A record that was made here: as it waits, or by which id the server knows it since. */
export const madeHere = async (dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => {
  const form = isLocalId(id) ? await waitingForm(dataType, id) : undefined;
  return form ? { id, detail: detailWithForms(id, undefined, [form]) } : { id: serverId(id) };
};
