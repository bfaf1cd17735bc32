import { type Id, isLocalId, localId } from '#/core/ids';
import { logError } from '#/core/log';
import { isClientOffline, reachesServer } from '#/transport/network/connection';
import { billSlots, type SentWrite } from '../bills/slots';
import * as api from './api';

export * from './api';

interface Forms {
  edit: typeof api.editInspectionForm;
  remove: typeof api.deleteInspectionForm;
  addRecord: typeof api.submitInspectionFormRecords;
}

/** How the device handles forms without a server. The offline store is a layer above the services and assigns this. */
interface FormsHere extends Forms {
  /** The server's id of a form that was created here. */
  serverId(id: Id): Id;
  /** Whether a change of the form waits here, such as its creation. */
  waits(id: Id): Promise<boolean>;
  /** Discards all changes of a form that wait in the project of `folder`. */
  discard(id: Id, folder: string | undefined): Promise<void>;
  add: typeof api.addInspectionForm;
  detail: typeof api.getInspectionFormDetail;
  current: typeof api.getInspectionFormCurrentProcedure;
}

export const inspectionFormSlots: { load?: () => Promise<FormsHere> } = {};

const isOffline = () => !reachesServer();

/** Updates the copies on the device once the server has stored a change. Uses the format of queued forms. */
const withChangeNoted = async <Reply>(
  request: Promise<Reply>,
  change: Omit<SentWrite, 'dataType' | 'url' | 'answer'>,
): Promise<Reply> => {
  const folder = billSlots.folder();
  const answer = await request;
  void billSlots.changed({ dataType: 'inspectionForm', url: '', ...change, answer }, folder);
  return answer;
};

const removeForm = async (projectId: Id, formId: Id): Promise<unknown> => {
  const folder = billSlots.folder();
  const answer = await api.deleteInspectionForm(projectId, formId);
  const here = await inspectionFormSlots.load?.();
  // The server would refuse them. One that is just being sent stays, but the form is deleted all the same.
  await here?.discard(formId, folder).catch((error) => logError('changes of a deleted form', error));
  return answer;
};

const server: Forms & Pick<FormsHere, 'add'> = {
  add: (projectId, form, submitKey) =>
    withChangeNoted(api.addInspectionForm(projectId, form, submitKey), {
      method: 'POST',
      body: { ...form, records: [] },
      submitKey,
    }),
  edit: (projectId, formId, place, submitKey) =>
    withChangeNoted(api.editInspectionForm(projectId, formId, place, submitKey), {
      method: 'PUT',
      formId,
      body: { ...place, records: [] },
      submitKey,
    }),
  remove: (projectId, formId) => withChangeNoted(removeForm(projectId, formId), { method: 'DELETE', formId }),
  addRecord: (projectId, formId, record, submitKey) =>
    withChangeNoted(api.submitInspectionFormRecords(projectId, formId, record, submitKey), {
      method: 'POST',
      formId,
      body: { records: [record] },
      submitKey,
    }),
};

/**
 * Where to change a form, and its id there. The form is changed on the device if the server cannot be reached or does
 * not know the form, or if an earlier change still waits.
 */
const placeOf = async (id: Id, isLast = false): Promise<[forms: Forms, id: Id]> => {
  const here = await inspectionFormSlots.load?.();
  if (!here) return [server, id];
  const known = here.serverId(id);
  return isOffline() || isLocalId(known) || (!isLast && (await here.waits(id))) ? [here, id] : [server, known];
};

/** If the connection turns out to be lost, the change is repeated and then made on the device. */
const retryOffline =
  <Args extends unknown[], Reply>(change: (...args: Args) => Promise<Reply>) =>
  (...args: Args): Promise<Reply> =>
    change(...args).catch((error: unknown) => {
      if (!Object(error).OffNetWork) throw error;
      return change(...args);
    });

export const addInspectionForm: typeof api.addInspectionForm = retryOffline(async (projectId, form, submitKey) => {
  const here = await inspectionFormSlots.load?.();
  // A refused form can be reopened to correct its place. It keeps its checks.
  const isHere = here && (isOffline() || (submitKey && (await here.waits(localId(submitKey)))));
  return (isHere ? here : server).add(projectId, form, submitKey);
});

export const editInspectionForm: typeof api.editInspectionForm = retryOffline(async (projectId, id, ...form) => {
  const [forms, known] = await placeOf(id);
  return forms.edit(projectId, known, ...form);
});

export const deleteInspectionForm: typeof api.deleteInspectionForm = retryOffline(async (projectId, id) => {
  const [forms, known] = await placeOf(id, true);
  return forms.remove(projectId, known);
});

export const submitInspectionFormRecords: typeof api.submitInspectionFormRecords = retryOffline(
  async (projectId, id, ...record) => {
    const [forms, known] = await placeOf(id);
    return forms.addRecord(projectId, known, ...record);
  },
);

/** A form that was created here is read from the server as soon as it is there, even by its earlier id. */
const fromItsPlace =
  <Reply>(ask: (projectId: Id, id: Id) => Promise<Reply>, read: 'detail' | 'current') =>
  async (projectId: Id, id: Id): Promise<Reply> => {
    const here = await inspectionFormSlots.load?.();
    const known = here?.serverId(id) ?? id;
    return here && isLocalId(known) ? (here[read](projectId, known) as Promise<Reply>) : ask(projectId, known);
  };

export const getInspectionFormDetail = fromItsPlace(api.getInspectionFormDetail, 'detail');
export const getInspectionFormCurrentProcedure = fromItsPlace(api.getInspectionFormCurrentProcedure, 'current');

/** Sends nothing while the client is offline. The forms then go on waiting. */
const onceOnline =
  <Args extends unknown[], Reply>(send: (...args: Args) => Promise<Reply>) =>
  async (...args: Args): Promise<Reply | null> =>
    !isClientOffline() ? send(...args) : null;

export const submitInspectionFormsBatch = onceOnline(api.submitInspectionFormsBatch);
export const submitInspectionFormsRecordsBatch = onceOnline(api.submitInspectionFormsRecordsBatch);
