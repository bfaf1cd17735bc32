import { t } from '#/core/i18n';
import { type Id, isLocalId, isOneOfIds, localId, localKey, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { inOrder } from '#/platform/inOrder';
import {
  type CheckRecord,
  type CurrentProcedure,
  type FormPlace,
  type InspectionForm,
  inspectionFormPaths,
  type NewCheckRecord,
  type NewForm,
  type ProcedureDefinition,
} from '#/services/inspectionForms';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { idIn } from '#/transport/receipt';
import { RequestError } from '#/transport/request';
import { type FormTask, isRefused, isSent, projectQueues, randomKey } from '../projectQueues';
import { formPages } from '../projectQueues/formPages';
import { LocalDataFileLoader } from '../storedReplies';
import { serverId } from '../waitingForms/findUnsentForm';
import { type OfflineForm, saveCacheForm } from '../waitingForms/saveForm';
import { sendNow } from '../waitingForms/sendForms';
import { sendOrQueue } from '../waitingForms/sendOrQueue';
import { unseenForms, waitingForms } from './billsWithForms';
import { type FormBatch, procedureDue, withBatch } from './checkedPlaces';
import { BillStore } from './downloads/BillStore';
import { isDeletion, isMissingFrom, knownRecord, knownRows, PROCEDURES } from './knownRecords';
import { isMe } from './selectBills';

const INSPECTION_FORM = 'inspectionForm';

/**
 * Pages never send these forms directly. If the server can be reached, the form is queued and sent at once, after the
 * forms that wait.
 */
const queue = async ({ submitKey = randomKey(), ...given }: OfflineForm): Promise<{ isQueued?: true }> => {
  const title = t('停止点见证点');
  const form = { dataType: INSPECTION_FORM, taskName: title, title, isOneOfMany: true, submitKey, ...given };
  if (reachesServer()) {
    await saveCacheForm(form);
    return (await sendNow(submitKey)) ? {} : { isQueued: true };
  }
  await sendOrQueue(form, () => Promise.reject(new RequestError(t('暂无网络，请稍后重试'))));
  return { isQueued: true };
};

/** Names of places and checks are queued one by one, in their order. */
const changes = async () => (await unseenForms(INSPECTION_FORM)).filter((task) => !isDeletion(task));
/** A place whose deletion was refused still exists. */
const deletions = async () =>
  (await unseenForms(INSPECTION_FORM)).filter((task) => isDeletion(task) && !isRefused(task));
/** Until the server has returned an id, a new form is identified by the task that creates it. */
const recordOf = ({ id: key, formId, retData }: FormTask): Id => serverId(formId ?? idIn(retData) ?? localId(key));
const isOf =
  (id: Id) =>
  (task: FormTask): boolean =>
    sameId(recordOf(task), serverId(id));
const batchIn = (task: FormTask) => task.body as FormBatch;
const isSamePlace = (one: Partial<FormPlace>, { building, position }: Partial<FormPlace>): boolean =>
  one.building === building && one.position === position;
const isNaming = (task: FormTask): boolean => !batchIn(task).records.length;
const problemOf = (task: FormTask) => (isRefused(task) ? task.errorMsg : undefined);

/** The form that a task creates. */
const newForm = (task: FormTask): InspectionForm => ({
  ...batchIn(task),
  id: recordOf(task),
  creatorId: storage.getMemberId(),
  procedures: [],
});

/** Marks a form if some of its changes wait here. */
const withMark = (form: InspectionForm, tasks: readonly FormTask[]): InspectionForm =>
  tasks.every(isSent)
    ? form
    : { ...form, unsent: { problem: tasks.map(problemOf).find(Boolean) }, updateTime: tasks.at(-1)?.mtime };

const loadDefinitions = async (typeId: Id): Promise<ProcedureDefinition[] | undefined> => {
  const stored = () => LocalDataFileLoader.loadData(inspectionFormPaths.procedures(typeId));
  const { detail } = await knownRecord(PROCEDURES, typeId, stored);
  if (detail) return detail as unknown as ProcedureDefinition[];
  // After a restart, they may only be in a new place that waits here.
  const makers = (await waitingChanges()).map(batchIn).filter(({ initProcedures }) => initProcedures);
  return makers.find((batch) => sameId(batch.typeId, typeId))?.initProcedures;
};

/** The form from its page, with the place from its list. If nothing was checked yet, the list contains everything. */
const storedForm = async (projectId: Id, id: Id): Promise<InspectionForm | undefined> => {
  const stored = () => LocalDataFileLoader.loadData(inspectionFormPaths.detail(projectId, id));
  const { row, detail } = await knownRecord<InspectionForm>(INSPECTION_FORM, id, stored);
  if (!row || !(detail || row.state === 'todo')) return undefined;
  const { typeId, segmentId, segmentName, building, position } = row;
  return { ...row, ...detail, typeId, segmentId, segmentName, building, position };
};

/** The form with the last name that the changes give its place. */
const withLastName = <Form extends Partial<FormPlace>>(form: Form, tasks: readonly FormTask[]): Form => {
  const last = tasks.findLast(isNaming);
  if (!last) return form;
  const { building, position } = batchIn(last);
  return { ...form, building, position };
};

/** Whether the server's version of a form does not contain a change yet. A form that was made here has no version. */
const isNewFor =
  (form: InspectionForm) =>
  (task: FormTask): boolean =>
    !isSent(task) || form.updateTime === undefined || isMissingFrom(task, form);

/**
 * The form on the device, including checks that are not sent yet. A check that is being corrected is left out. Undefined
 * if the device does not know enough about the form.
 */
const formWithChanges = async (projectId: Id, known: Id, corrected?: string) => {
  const id = serverId(known);
  const stored = isLocalId(id) ? undefined : await storedForm(projectId, id);
  const about = (await changes()).filter(isOf(id)).filter((task) => task.id !== corrected);
  const tasks = about.filter((task) => !stored || isNewFor(stored)(task));
  const maker = tasks.find(({ formId }) => !formId);
  const begun = stored ?? (maker && newForm(maker));
  const definitions = begun?.typeId && (await loadDefinitions(begun.typeId));
  if (!definitions) return undefined;
  const records = tasks.flatMap((task) =>
    batchIn(task).records.map((one) => ({ ...one, id: localId(task.id), problem: problemOf(task) })),
  );
  const form = withBatch(withLastName(begun, tasks), definitions, records);
  return { form: withMark(form, tasks), definitions };
};

const needForm = async (projectId: Id, id: Id, corrected?: string) => {
  const here = await formWithChanges(projectId, id, corrected);
  if (!here) throw new RequestError(t('单据未缓存'));
  return here;
};

const dueAt = ({ form, definitions }: Awaited<ReturnType<typeof needForm>>): CurrentProcedure => {
  const due = procedureDue(form, definitions);
  if (!due) throw new RequestError(t('该单据已完成所有工序检查'));
  return due;
};

/** The device's answers about forms, in place of the server. */
export const formAnswers = {
  list: async (projectId: Id, typeId: string, segmentId: string): Promise<InspectionForm[] | undefined> => {
    const waiting = await changes();
    const known = await knownRows<InspectionForm>(INSPECTION_FORM);
    // If nothing was downloaded, new places can still be added.
    if (!known.length && !waiting.length && worksOffline()) return (await loadDefinitions(typeId)) && [];
    const isWanted = (form: Pick<InspectionForm, 'typeId' | 'segmentId'>) =>
      sameId(form.typeId, typeId) && sameId(form.segmentId, segmentId);
    const isKnown = isOneOfIds(known.map(({ id }) => id));
    const gone = await deletions();
    const isGone = (id: Id) => gone.some(isOf(id));
    const own = waiting.filter((task) => !task.formId && !isKnown(recordOf(task)) && isWanted(batchIn(task)));
    // The server may have stored a new place although its reply was lost.
    const isOwn = (form: InspectionForm) =>
      isMe(form.creatorId) && own.some((task) => task.isUnanswered && isSamePlace(form, batchIn(task)));
    const others = known.filter((form) => isWanted(form) && !isOwn(form));
    const forms = [...own.map(newForm), ...others].filter((form) => !isGone(form.id));
    const withChanges = async (form: InspectionForm) => {
      const tasks = waiting.filter(isOf(form.id)).filter(isNewFor(form));
      if (!tasks.length) return form;
      // After a restart, the device may only know the form from this list.
      return (await formWithChanges(projectId, form.id))?.form ?? withMark(withLastName(form, tasks), tasks);
    };
    const found = await Promise.all(forms.map(withChanges));
    // If only the network is lost, the user has to be told that places are missing, unless all were downloaded.
    const isWhole = worksOffline() || (await new BillStore().count('inspectionForms')) > 0;
    return found.length || isWhole ? found : undefined;
  },
  detail: async (projectId: Id, id: Id) => (await formWithChanges(projectId, id))?.form,
  current: async (projectId: Id, id: Id) => {
    const here = await formWithChanges(projectId, id);
    return here && dueAt(here);
  },
};

/**
 * Adds waiting forms to the lists and pages of the server, so that the user does not check anything twice. By now the
 * device has noted the server's reply.
 */
export const withWaiting = async (answer: unknown, here: () => Promise<unknown>): Promise<unknown> => {
  // A list has no id and concerns all places of its section.
  const { id, inspectionId = id }: { id?: Id; inspectionId?: Id } = Object(answer);
  const isAbout = (task: FormTask) => inspectionId === undefined || isOf(inspectionId)(task);
  if (!(await waitingForms(INSPECTION_FORM)).some(isAbout)) return answer;
  const known = await here();
  if (!Array.isArray(answer) || !Array.isArray(known)) return known ?? answer;
  const placeIn = (form: InspectionForm) => answer.findIndex(({ id }) => sameId(id, form.id));
  return (known as InspectionForm[])
    .filter((form) => form.unsent || placeIn(form) >= 0)
    .sort((a, b) => placeIn(a) - placeIn(b));
};

/** Changes of a form run one after the other, because the later one contains the earlier one. */
const turns = inOrder();

const batchOf = ({ id, typeId, segmentId, segmentName, building, position, state }: InspectionForm): FormBatch => ({
  ...{ id, typeId, segmentId, segmentName, building, position, state },
  records: [],
});

/** The waiting forms about places, except deletions. */
const waitingChanges = async () => (await waitingForms(INSPECTION_FORM)).filter((task) => !isDeletion(task));

const waitingName = async (id: Id) => (await waitingChanges()).find((task) => isNaming(task) && isOf(id)(task));

/** Adds a place, or renames it. Its waiting checks get the new name, too. */
const saveName = async (
  projectId: Id,
  batch: FormBatch,
  submitKey = randomKey(),
): Promise<{ id: Id; isQueued?: true }> => {
  const { typeId, segmentId, building, position } = batch;
  const id = batch.id ?? localId(submitKey);
  const renameChecks = async () => {
    for (const task of (await waitingChanges()).filter(isOf(id))) {
      Object.assign(batchIn(task), { building, position });
      await projectQueues().formDataTask.saveTask(task);
    }
  };
  // Checks that are sent after the name would bring back the old one.
  if (reachesServer()) await renameChecks();
  const reply = await queue({
    url: `${inspectionFormPaths.list(projectId)}/inBatch`,
    method: 'POST',
    body: batch,
    submitKey: (await waitingName(id))?.id ?? submitKey,
    proof: 'id',
    formId: batch.id ?? undefined,
    // If another user has added the same place meanwhile, both check it in the same form.
    unique: batch.id
      ? undefined
      : {
          list: `${inspectionFormPaths.list(projectId)}?${query({ segmentId, typeId })}`,
          by: ['building', 'position'],
        },
    content: `${building}_${position}`,
  });
  // Without a network, the user may decide not to queue the name.
  if (reply.isQueued) await renameChecks();
  return { ...reply, id };
};

/** The place is the name of a form, and must be unique in its section. */
const checkName = async (projectId: Id, id: Id | null, place: FormPlace & { typeId?: Id; segmentId?: Id }) => {
  const { typeId = '', segmentId = '' } = place;
  const forms = (await formAnswers.list(projectId, String(typeId), String(segmentId))) ?? [];
  const isSame = (form: InspectionForm) => !sameId(form.id, id) && isSamePlace(form, place);
  if (forms.some(isSame)) throw new RequestError(t('同一标段的同一单体和部位的表单已存在！'));
};

/** The data of a form for a change, including the new `check`. */
const batchWithPlace = async (
  projectId: Id,
  known: Id,
  check?: CheckRecord,
): Promise<{ batch: FormBatch; formId: Id }> => {
  try {
    const { form, definitions } = await needForm(projectId, known, check && localKey(check.id));
    return { batch: batchOf(check ? withBatch(form, definitions, [check]) : form), formId: form.id };
  } catch (error) {
    // If the device has no copy, the waiting forms contain the same data.
    const waiting = (await waitingChanges()).findLast(isOf(known));
    if (!waiting) throw error;
    const formId = recordOf(waiting);
    return { batch: batchOf({ ...batchIn(waiting), id: formId }), formId };
  }
};

const discard = async (id: Id, folder?: string): Promise<void> => {
  const queues = projectQueues(folder);
  const tasks = (await waitingForms(INSPECTION_FORM, queues)).filter(isOf(id));
  // The checks of a new place are deleted with it. If it is being sent, nothing is deleted.
  const maker = tasks.find(({ formId }) => !formId);
  if (tasks.length) await queues.formDataTask.deleteTask(...(maker ? [maker] : tasks));
};

/** The offline changes of forms. Each is queued separately, so that it can be corrected or discarded. */
export const offlineForms = {
  serverId,

  waits: async (id: Id): Promise<boolean> => (await waitingChanges()).some(isOf(id)),
  discard: (id: Id, folder?: string) => turns('forms', () => discard(id, folder)),
  detail: async (projectId: Id, id: Id) => (await needForm(projectId, id)).form,
  current: async (projectId: Id, id: Id) => dueAt(await needForm(projectId, id)),

  add: (projectId: Id, { typeId, segmentId, segmentName, building, position }: NewForm, submitKey?: string) =>
    turns('forms', async () => {
      await checkName(projectId, submitKey ? localId(submitKey) : null, { typeId, segmentId, building, position });
      const initProcedures = await loadDefinitions(typeId);
      if (!initProcedures) throw new RequestError(t('单据未缓存'));
      const place = { id: null, typeId, segmentId, segmentName, building, position };
      return saveName(projectId, { ...place, initProcedures, records: [] }, submitKey);
    }),

  edit: (projectId: Id, known: Id, place: FormPlace, submitKey = randomKey()) =>
    turns('forms', async () => {
      const earlier = await waitingName(known);
      const named = { ...(earlier ? batchIn(earlier) : (await batchWithPlace(projectId, known)).batch), ...place };
      await checkName(projectId, serverId(known), named);
      if (!earlier) return saveName(projectId, named, submitKey);
      // The waiting form then opens with the new name.
      const close = formPages.addAs(earlier.id, submitKey);
      return saveName(projectId, named, earlier.id).finally(close);
    }),

  addRecord: (projectId: Id, known: Id, record: NewCheckRecord, submitKey = randomKey()) =>
    turns('forms', async () => {
      const { batch: form, formId } = await batchWithPlace(projectId, known, { ...record, id: localId(submitKey) });
      const reply = await queue({
        url: `${inspectionFormPaths.detail(projectId, formId)}/records/inBatch`,
        method: 'POST',
        body: { ...form, records: [{ ...record, recordId: null }] },
        submitKey,
        proof: 'id',
        formId,
        content: `${form.building}_${form.position}\n${record.procedureName} ${record.description}`,
      });
      return { ...reply, inspectionFormIsClosed: form.state === 'done' };
    }),

  /**
   * A form that the server does not know is only removed from the queue. For any other, the deletion is queued behind its
   * waiting changes. These stay, because the deletion may be undone or refused.
   */
  remove: (projectId: Id, known: Id) =>
    turns('forms', async () => {
      const id = serverId(known);
      if (!isLocalId(id)) {
        const url = inspectionFormPaths.detail(projectId, id);
        return queue({ url, method: 'DELETE', formId: id, content: t('删除单据') });
      }
      await discard(id);
      return {};
    }),
};
