import { type Id, sameId } from '#/core/ids';
import { changedBy } from '#/services/bills/write';
import { projectQueues } from '../projectQueues/ProjectQueues';
import { type BillKind, dataTypes } from './BillStore';

/** Notes that the device knows a record as the forms have left it that were sent about it. */
export const copyIsNew = async (owner: string, kind: BillKind, id: Id): Promise<void> => {
  const queues = projectQueues(owner);
  await queues.loadForms();
  for (const form of queues.formDataTask.taskItems) {
    const { isCopyOld, dataType, formId, body, retData } = form;
    if (!isCopyOld || dataType !== dataTypes[kind] || !sameId(changedBy(formId, body, retData)?.id, id)) continue;
    form.isCopyOld = undefined;
    await queues.formDataTask.saveTask(form);
  }
};
