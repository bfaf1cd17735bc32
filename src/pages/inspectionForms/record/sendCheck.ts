import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Values } from '#/forms/engine';
import { sendFiles } from '#/media/files/sendFiles';
import { formPages } from '#/offline/projectQueues/formPages';
import { waitingText } from '#/records/form/tellSubmitted';
import type { Written } from '#/services/bills/slots';
import { type CurrentProcedure, submitInspectionFormRecords } from '#/services/inspectionForms';
import { RequestError } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';
import { formsChanged } from '../changes';
import { inputOf, nameOf, offeredIn, tickedIn } from './checkRecord';

/** How far the form has come. */
export interface Outcome extends Written {
  text: string;
  isClosed: boolean;
}

/** Nobody may go on working because of a check that only this device knows. */
const textOf = (isQueued: boolean, isClosed: boolean, isProcedureDone: boolean): string => {
  if (isQueued) return waitingText();
  if (isClosed) return t('提交成功，已完所有工序检查');
  return isProcedureDone ? t('提交成功，已完成本道工序检查') : t('提交成功，完成本次检查');
};

interface Target {
  projectId: Id;
  formId: Id;
  /** Of the opened page. */
  submitKey: string;
  /** Of a check that waits and is corrected. */
  waitingKey?: string;
}

/** Sends a check of the procedure that is due, or lets it wait for a network. */
export const sendCheck = async (values: Values, due: CurrentProcedure, target: Target): Promise<Outcome> => {
  const { projectId, formId, submitKey, waitingKey } = target;
  const input = inputOf(values);
  const checkedProcedureItems = tickedIn(input, due);
  Toast.loading(t('正在执行'), 0, undefined, true);
  const record = {
    procedureId: due.procedureId,
    procedureName: nameOf(due),
    checkedProcedureItems,
    description: input.description ?? '',
    checkDate: Number(input.checkDate),
    checkUsers: input.checkUsers,
    files: await sendFiles([...(input.photos ?? []), ...(input.videos ?? [])]),
    lastRecordId: due.lastRecordId ?? null,
  };
  // Other items make another record: an earlier one may have arrived although nobody has heard of it.
  const recordKey = waitingKey ?? [submitKey, ...checkedProcedureItems.map(({ itemId }) => itemId)].join('-');
  const close = formPages.addAs(recordKey, submitKey);
  const sending = submitInspectionFormRecords(projectId, formId, record, recordKey).finally(close);
  const { isQueued, inspectionFormIsClosed } = await sending.catch((error) => {
    // Somebody else may have checked the same: the items are loaded anew, everything else stays.
    if (error instanceof RequestError && error.response && error.response.status < 500) formsChanged();
    throw error;
  });
  Toast.hide();
  formsChanged();
  const isClosed = Boolean(inspectionFormIsClosed);
  const isProcedureDone = checkedProcedureItems.length === offeredIn(due).length;
  return { text: textOf(!!isQueued, isClosed, isProcedureDone), isClosed, isQueued };
};
