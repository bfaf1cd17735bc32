/*
 * Turns queued forms into dots, and such a dot back into an action that reopens its form. The link
 * between the two is the id of the form, which the dot carries as its `inspectionId`.
 */
import { DOCTYPE_MODEL } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { isSent, projectQueues } from '#/offline/projectQueues';
import { reopenForm } from '#/offline/waitingForms';
import { isWebClient } from '#/platform/client';
import type { RecordAction } from '#/records';
import type { BillInfo } from '#/services/bills';
import type { Dot, ShownFile } from './ElementKind';

/** The new bills on a file that are not sent yet. Only the device knows them. */
export const waitingBills = async (feature: string, { docType, fileId }: ShownFile): Promise<Dot[]> => {
  if (isWebClient()) return [];
  const queues = projectQueues();
  // The forms have to be loaded before `taskItems` is read.
  await queues.loadForms();
  return queues.formDataTask.taskItems.flatMap((form) => {
    const bill = (form.body ?? {}) as Partial<BillInfo>;
    const isHere = sameId(docType === DOCTYPE_MODEL ? bill.kdocFileId : bill.drawingKdocFileId, fileId);
    // The slashes on both sides make the whole first part of the path match, so `/quality/` does
    // not accept a path that merely begins with the same letters.
    if (!isHere || form.formId || isSent(form) || !form.url.startsWith(`/${feature}/`)) return [];
    const { elementId, position, positionCoordinate, drawingPositionX, drawingPositionY } = bill;
    const place = { elementId, position, positionCoordinate, drawingPositionX, drawingPositionY };
    return [{ ...place, inspectionId: form.id, qcState: 'staged', isWaiting: true }];
  });
};

export const waitingActions = (id: Id): RecordAction[] => {
  // The form is looked up again when the actions are asked for, because it may have been sent or
  // removed since the dot was made.
  const form = projectQueues().formDataTask.findTask(String(id));
  return form?.page && !isSent(form) ? [{ text: t('查看详情'), onPress: () => reopenForm(form) }] : [];
};
