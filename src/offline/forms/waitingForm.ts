import { type Id, isLocalId, localId, localKey, sameId } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import { idIn } from '#/transport/receipt';
import { type FormTask, isSent, projectQueues } from '../projectQueues';

/** The latest form about a record that the server does not have yet, among those that are loaded. */
export const unsentAbout = (formId: Id, dataType?: string): FormTask | undefined =>
  projectQueues().formDataTask.taskItems.findLast(
    (form) =>
      !isSent(form) &&
      form.dataType === dataType &&
      // A record that exists here alone is named by the form that will make it.
      (sameId(form.formId, formId) || sameId(localId(form.id), formId)),
  );

/** The same, also right after the start. The browser edition keeps none. */
export const waitingForm = async (dataType: string, formId: Id): Promise<FormTask | undefined> => {
  if (isWebClient()) return undefined;
  await projectQueues().loadForms();
  return unsentAbout(formId, dataType);
};

/** By which id a record was known on this device before its form was sent, where it was made here. */
export const firstId = (dataType: string, id: Id): Id => {
  const maker = projectQueues().formDataTask.taskItems.find(
    (form) => isSent(form) && !form.formId && form.dataType === dataType && sameId(idIn(form.retData), id),
  );
  return maker ? localId(maker.id) : id;
};

/** By which id the server knows a record that was made here, once its form was sent: pages may still be open with the old one. */
export const serverId = (id: Id): Id => {
  const form = isLocalId(id) ? projectQueues().formDataTask.findTask(localKey(id)) : null;
  return (form && isSent(form) && idIn(form.retData)) || id;
};
