import {
  QC_STATE_Q_DELETE,
  QC_STATE_Q_EDIT_SUBMIT,
  QC_STATE_Q_NEW_SUBMIT,
  QC_STATE_REPAIR_NEW_SUBMIT,
  QC_STATE_REVIEW_NEW_SUBMIT,
} from '#/core/constants';
import { type Id, localId, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import type { BillBody, BillDetail, BillInfo, ProgressInfo } from '#/services/bills';
import { type FormTask, isSent, projectQueues } from '../projectQueues';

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

/** What a form will have done to its bill; nothing for one that only hands a task on. */
const stateAfter = ({ method, url }: FormTask): string | undefined => {
  if (method.toUpperCase() === 'DELETE') return QC_STATE_Q_DELETE;
  if (url.endsWith('/assignment')) return undefined;
  if (url.includes('Rectification/')) return QC_STATE_REPAIR_NEW_SUBMIT;
  return url.includes('Reviews/') ? QC_STATE_REVIEW_NEW_SUBMIT : QC_STATE_Q_EDIT_SUBMIT;
};

/** Measurements come in parts. */
type Body = BillBody & { baseInfo?: Partial<BillInfo>; stateInfo?: Partial<BillInfo>; records?: object[] };

/** What a form says of its bill. */
const wordsOf = ({ body }: FormTask): Partial<BillInfo> => {
  const { baseInfo, stateInfo, records: _records, ...own } = body as Body;
  return { ...own, ...baseInfo, ...stateInfo };
};

/** A bill whose form is on this device alone. */
const infoOf = (form: FormTask): BillInfo => {
  const { id, ctime } = form;
  const { records } = form.body as Body;
  return {
    inspectionType: 'inspection',
    ...wordsOf(form),
    ...(records && { items: records }),
    id: localId(id),
    qcState: QC_STATE_Q_NEW_SUBMIT,
    creatorId: storage.loadTenant(),
    creatorName: storage.loadUserInfo()?.accountInfo?.name,
    inspectionDate: ctime,
    createTime: ctime,
    commitTime: ctime,
    updateTime: ctime,
  };
};

/** A bill as it will be once a form about it is sent. */
const after = <Bill extends { id: Id }>(bill: Bill, form: FormTask, qcState: string): Bill => ({
  ...bill,
  ...(qcState === QC_STATE_Q_EDIT_SUBMIT && { ...wordsOf(form), id: bill.id }),
  qcState,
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

/** The step of a bill that a form is about. */
const stepOf = (form: FormTask, qcState: string): ProgressInfo | undefined => {
  const billType = { [QC_STATE_REPAIR_NEW_SUBMIT]: '整改', [QC_STATE_REVIEW_NEW_SUBMIT]: '复查' }[qcState];
  if (!billType) return undefined;
  return {
    ...(form.body as Partial<ProgressInfo>),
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
  const own = forms.find((form) => isNew(form) && localId(form.id) === String(id));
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
