import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Values } from '#/forms/engine';
import { sendFiles } from '#/media/files/sendFiles';
import { formPages } from '#/offline/projectQueues/formPages';
import { waitingText } from '#/records/form/showSubmitted';
import type { Written } from '#/services/bills/slots';
import { type CurrentProcedure, submitInspectionFormRecords } from '#/services/inspectionForms';
import { isUndecided, RequestError } from '#/transport/RequestError';
import { Toast } from '#/widgets/overlay/Toast';
import { formsChanged } from '../changes';
import { inputOf, nameOf, selectedItems, uncheckedItems } from './checkRecord';

/** The state of the form after a check. */
export interface Outcome extends Written {
  text: string;
  isClosed: boolean;
}

/** For a queued check, says only that it is waiting: work must not continue before the server has the check. */
const textOf = (isQueued: boolean, isClosed: boolean, isProcedureDone: boolean): string => {
  if (isQueued) return waitingText();
  if (isClosed) return t('提交成功，已完所有工序检查');
  return isProcedureDone ? t('提交成功，已完成本道工序检查') : t('提交成功，完成本次检查');
};

interface Target {
  projectId: Id;
  formId: Id;
  /** The key of the open page. */
  submitKey: string;
  /** The key of a queued check that is being corrected. */
  waitingKey?: string;
}

/** Sends a check of the current procedure, or queues it if there is no network. */
export const sendCheck = async (values: Values, due: CurrentProcedure, target: Target): Promise<Outcome> => {
  const { projectId, formId, submitKey, waitingKey } = target;
  const input = inputOf(values);
  const checkedProcedureItems = selectedItems(input, due);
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
  // A check of other items gets a new key, since an earlier one may have arrived although its reply was lost.
  const recordKey = waitingKey ?? [submitKey, ...checkedProcedureItems.map(({ itemId }) => itemId)].join('-');
  const close = formPages.addAs(recordKey, submitKey);
  const sending = submitInspectionFormRecords(projectId, formId, record, recordKey).finally(close);
  const { isQueued, inspectionFormIsClosed } = await sending.catch((error) => {
    // Another user may have checked the same items. Reload the items; the other fields keep their values.
    if (error instanceof RequestError && !isUndecided(error)) formsChanged();
    throw error;
  });
  Toast.hide();
  formsChanged();
  const isClosed = Boolean(inspectionFormIsClosed);
  const isProcedureDone = checkedProcedureItems.length === uncheckedItems(due).length;
  return { text: textOf(!!isQueued, isClosed, isProcedureDone), isClosed, isQueued };
};
