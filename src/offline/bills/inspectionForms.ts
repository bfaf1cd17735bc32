import { t } from '#/core/i18n';
import { type Id, isLocalId, localId, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { inOrder } from '#/platform/inOrder';
import {
  type FormPlace,
  type InspectionForm,
  inspectionFormPaths,
  type NewCheckRecord,
  type NewForm,
  type ProcedureDefinition,
} from '#/services/inspectionForms';
import { reachesServer } from '#/services/transport/reachesServer';
import { RequestError } from '#/services/transport/request';
import { LocalDataFileLoader } from '../answers';
import type { OfflineForm } from '../forms/saveForm';
import { sendOrQueue } from '../forms/sendOrQueue';
import { serverId } from '../forms/waitingForm';
import { type FormTask, isSent, projectQueues, randomKey } from '../projectQueues';
import { BillStore } from './BillStore';
import { dueIn, type FormBatch, withBatch } from './checkedPlaces';
import { formsAhead, waitingForms } from './waitingForms';

const INSPECTION_FORM = 'inspectionForm';

/** Nothing of this is sent by its page. What is corrected with a network there has its turn at once. */
const queue = async (form: OfflineForm): Promise<void> => {
  await sendOrQueue(form, () => Promise.reject(new RequestError(t('暂无网络，请稍后重试'))));
  if (form.submitKey && reachesServer()) await projectQueues().formDataTask.startTask({ id: form.submitKey });
};

const isDeletion = ({ method }: FormTask): boolean => method.toUpperCase() === 'DELETE';

/** One batch waits for each form, under the id by which the user sees the form. */
const batches = async () => (await formsAhead(INSPECTION_FORM)).filter((task) => !isDeletion(task));
const deletions = async () => (await formsAhead(INSPECTION_FORM)).filter(isDeletion);
const isOf = (id: Id) => (task: FormTask) =>
  isLocalId(id) ? localId(task.id) === String(id) : sameId(task.formId, id);
const batchIn = (task?: FormTask) => task?.body as FormBatch | undefined;

const loadDefinitions = async (typeId: Id): Promise<ProcedureDefinition[] | undefined> =>
  LocalDataFileLoader.loadData(inspectionFormPaths.procedures(typeId)).then(
    ({ data }) => data as ProcedureDefinition[],
    () => undefined,
  );

const definitionsOf = async (typeId: Id): Promise<ProcedureDefinition[]> => {
  const definitions = await loadDefinitions(typeId);
  if (!definitions) throw new RequestError(t('单据未缓存'));
  return definitions;
};

const storedForm = async (projectId: Id, id: Id): Promise<InspectionForm | undefined> => {
  const listed = await new BillStore().find<InspectionForm>('inspectionForms', id);
  if (!listed) return undefined;
  const { data } = await LocalDataFileLoader.loadData(inspectionFormPaths.detail(projectId, id));
  return { ...listed, ...(data as InspectionForm) };
};

/** The same where there is no network: as long as the device has no copy of the form, only its batch is here. */
const presentId = async (id: Id): Promise<Id> => ((await batches()).some(isOf(id)) ? id : serverId(id));

/** A form as it is here, with its checks that still have to be sent. */
const formHere = async (projectId: Id, id: Id) => {
  const task = (await batches()).find(isOf(id));
  const batch = batchIn(task);
  const own = batch && { ...batch, id, creatorId: storage.loadTenant(), updateTime: task?.mtime, procedures: [] };
  const stored = isLocalId(id) ? own : await storedForm(projectId, id);
  if (!stored?.typeId) return undefined;
  const definitions = await definitionsOf(stored.typeId);
  return { form: withBatch(stored, definitions, batch), definitions };
};

/** What the device answers about forms in place of the server. */
export const formAnswers = {
  list: async (projectId: Id, typeId: string, segmentId: string): Promise<InspectionForm[] | undefined> => {
    const waiting = await batches();
    const known = await new BillStore().list<InspectionForm>('inspectionForms');
    // Where nothing was taken along, new places can still be named.
    if (!known.length && !waiting.length) return (await loadDefinitions(typeId)) && [];
    const isWanted = (form: Pick<InspectionForm, 'typeId' | 'segmentId'>) =>
      sameId(form.typeId, typeId) && sameId(form.segmentId, segmentId);
    const own = waiting.filter((task) => !task.formId).filter((task) => isWanted(batchIn(task) as FormBatch));
    const gone = await deletions();
    const stored = known.filter((form) => isWanted(form) && !gone.some(isOf(form.id)));
    const changed = (id: Id) => waiting.some(isOf(id));
    const ids = [...own.map(({ id }) => localId(id)), ...stored.map(({ id }) => id)];
    const forms = ids.map(async (id) =>
      isLocalId(id) || changed(id) ? (await formHere(projectId, id))?.form : stored.find((form) => form.id === id),
    );
    return (await Promise.all(forms)).flatMap((form) => form ?? []);
  },
  detail: async (projectId: Id, id: Id) => (await formHere(projectId, await presentId(id)))?.form,
  current: async (projectId: Id, id: Id) => {
    const here = await formHere(projectId, await presentId(id));
    if (!here) return undefined;
    const due = dueIn(here.form, here.definitions);
    if (!due) throw new RequestError(t('该单据已完成所有工序检查'));
    return due;
  },
};

/** Two changes of one form follow one another: the later one holds the earlier. */
const turns = inOrder();

const beginBatch = ({ id, typeId, segmentId, segmentName, building, position, state }: InspectionForm): FormBatch => ({
  ...{ id, typeId, segmentId, segmentName, building, position, state },
  records: [],
});

/** Who only adds checks to a form may not be allowed to change the form itself. */
const pathFor = (projectId: Id, { id, building, position }: FormBatch, stored?: InspectionForm): string => {
  const isSame = stored?.building === building && stored?.position === position;
  return `${inspectionFormPaths.list(projectId)}/${id !== null && isSame ? `${id}/records/` : ''}inBatch`;
};

const keep = async (
  projectId: Id,
  id: Id | null,
  change: (batch: FormBatch) => FormBatch,
  newKey = randomKey(),
): Promise<Id> => {
  const task = id === null ? undefined : (await batches()).find(isOf(id));
  const stored = id === null || isLocalId(id) ? undefined : await storedForm(projectId, id);
  const earlier = batchIn(task) ?? (stored && beginBatch(stored));
  if (id !== null && !earlier) throw new RequestError(t('单据未缓存'));
  const batch = change(earlier ?? { id: null, records: [] });
  const key = task?.id ?? newKey;
  const title = t('停止点见证点');
  await queue({
    url: pathFor(projectId, batch, stored),
    method: 'POST',
    body: batch,
    submitKey: key,
    proof: 'id',
    formId: batch.id ?? undefined,
    dataType: INSPECTION_FORM,
    taskName: title,
    title,
    content: `${batch.building}_${batch.position}`,
  });
  return batch.id ?? localId(key);
};

/** The place of a form is its name, which no other one of the same section may have. */
const checkName = async (projectId: Id, id: Id | null, place: FormPlace & { typeId?: Id; segmentId?: Id }) => {
  const { typeId = '', segmentId = '', building, position } = place;
  const forms = (await formAnswers.list(projectId, String(typeId), String(segmentId))) ?? [];
  const isSame = (form: InspectionForm) =>
    !sameId(form.id, id) && form.building === building && form.position === position;
  if (forms.some(isSame)) throw new RequestError(t('同一标段的同一单体和部位的表单已存在！'));
};

/** What is done to forms without a network. All changes of one form wait as one, and reach the server together. */
export const formsHere = {
  /** Whether changes of a form wait, of which the server must hear first. */
  isWaiting: async (id: Id): Promise<boolean> => (await waitingForms(INSPECTION_FORM)).some(isOf(id)),

  serverId,

  /** Whether a place that was named without a network under this key waits; it can get another name. */
  isNamed: (submitKey = ''): Promise<boolean> => formsHere.isWaiting(localId(submitKey)),

  add: (projectId: Id, { typeId, segmentId, segmentName, building, position }: NewForm, submitKey?: string) =>
    turns('forms', async () => {
      const id = submitKey && (await formsHere.isNamed(submitKey)) ? localId(submitKey) : null;
      await checkName(projectId, id, { typeId, segmentId, building, position });
      if (id) return { id: await keep(projectId, id, (batch) => ({ ...batch, building, position })) };
      const initProcedures = await definitionsOf(typeId);
      const form = { id: null, typeId, segmentId, segmentName, building, position, initProcedures };
      return { id: await keep(projectId, null, () => ({ ...form, records: [] }), submitKey) };
    }),

  edit: (projectId: Id, known: Id, place: FormPlace) =>
    turns('forms', async () => {
      const id = await presentId(known);
      const form = (await formHere(projectId, id))?.form;
      await checkName(projectId, id, { ...form, ...place });
      return { id: await keep(projectId, id, (batch) => ({ ...batch, ...place })) };
    }),

  addRecord: (projectId: Id, known: Id, record: NewCheckRecord) =>
    turns('forms', async () => {
      const id = await presentId(known);
      await keep(projectId, id, (batch) => ({ ...batch, records: [...batch.records, { ...record, recordId: null }] }));
      const state = (await formHere(projectId, id))?.form.state;
      return { inspectionFormIsClosed: state === 'done' };
    }),

  /** One that the server has never heard of is simply gone. */
  remove: (projectId: Id, known: Id) =>
    turns('forms', async () => {
      const id = await presentId(known);
      const { formDataTask } = projectQueues();
      const task = (await batches()).find(isOf(id));
      if (task && isSent(task)) throw new RequestError(t('已经存在已经同步单据，不支持重复操作，请处理后重试'));
      if (task) await formDataTask.deleteTask(task);
      if (isLocalId(id)) return {};
      const url = `/statistic/${projectId}/inspectionForms/${id}`;
      const title = t('停止点见证点');
      const words = { dataType: INSPECTION_FORM, taskName: title, title, content: t('删除单据') };
      await queue({ url, method: 'DELETE', formId: id, ...words });
      return {};
    }),
};
