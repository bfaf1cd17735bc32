import { type Id, isLocalId, localId, localKey, sameId } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import { type FormTask, isSent, projectQueues } from '../projectQueues';

/** The latest unsent form about a record, among those that are loaded. */
export const findUnsentForm = (formId: Id, dataType?: string): FormTask | undefined =>
  projectQueues().formDataTask.taskItems.findLast(
    (form) =>
      !isSent(form) &&
      form.dataType === dataType &&
      // A record that exists only here is identified by the form that will create it.
      (sameId(form.formId, formId) || sameId(localId(form.id), formId)),
  );

/** The same, but loads the forms first. The web edition has none. */
export const loadUnsentForm = async (dataType: string, formId: Id): Promise<FormTask | undefined> => {
  if (isWebClient()) return undefined;
  await projectQueues().loadForms();
  return findUnsentForm(formId, dataType);
};

/** The id that a record had on this device before its form was sent, if it was created here. */
export const idBeforeSending = (dataType: string, id: Id): Id => {
  const record = projectQueues().createdRecords.find((one) => one.dataType === dataType && sameId(one.id, id));
  return record ? localId(record.key) : id;
};

/**
 * The server's id of a record that was created here, after its form was sent. Pages may still be open with the old id.
 */
export const serverId = (id: Id): Id =>
  (isLocalId(id) && projectQueues().createdRecords.find(({ key }) => key === localKey(id))?.id) || id;
