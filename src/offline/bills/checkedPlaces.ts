import { type Id, isLocalId, sameId } from '#/core/ids';
import type {
  CheckItem,
  CheckRecord,
  CurrentProcedure,
  FormProcedure,
  InspectionForm,
  NewCheckRecord,
  ProcedureDefinition,
} from '#/services/inspectionForms';

/** The offline changes of a form, in the format of the server. */
export interface FormBatch
  extends Pick<InspectionForm, 'typeId' | 'segmentId' | 'segmentName' | 'building' | 'position' | 'state'> {
  /** Null for a form that the server does not know. */
  id: Id | null;
  records: (NewCheckRecord & { recordId: null })[];
  /** The server creates the procedures of a new form from these. */
  initProcedures?: ProcedureDefinition[];
}

type Definition = ProcedureDefinition & { procedureItems: { id: Id; name: string }[] };

const isTicked = ({ records = [] }: FormProcedure, id: Id): boolean =>
  records.some(({ checkedProcedureItems = [] }) => checkedProcedureItems.some((item) => sameId(item.itemId, id)));

const latest = (records: readonly CheckRecord[]): number => Math.max(...records.map(({ checkDate = 0 }) => checkDate));

/** Sets the state of a procedure. It is done when every item was ticked. */
const withState = (procedure: FormProcedure, { procedureItems = [] }: ProcedureDefinition): FormProcedure => {
  const { records = [] } = procedure;
  const isDone = procedureItems.length > 0 && procedureItems.every(({ id }) => isTicked(procedure, id));
  return {
    ...procedure,
    state: isDone ? 'done' : records.length ? 'doing' : 'todo',
    completionDate: isDone ? latest(records) : undefined,
  };
};

/** A form as it will be after its waiting checks are sent. */
export const withBatch = (
  form: InspectionForm,
  definitions: readonly ProcedureDefinition[],
  waiting: readonly CheckRecord[],
): InspectionForm => {
  const own = (procedureId: Id) => waiting.filter((record) => sameId(record.procedureId, procedureId));
  const procedures = definitions.map((definition) => {
    const { id, name, orderNum } = definition;
    const known = form.procedures?.find(({ procedureId }) => sameId(procedureId, id));
    const records = [...(known?.records ?? []), ...own(id)];
    return withState({ procedureId: id, procedureName: name, orderNum, ...known, records }, definition);
  });
  const next = procedures.find(({ state }) => state !== 'done');
  const isBegun = procedures.some(({ state }) => state !== 'todo');
  return {
    ...form,
    procedures,
    state: next ? (isBegun ? 'doing' : 'todo') : 'done',
    completionDate: next ? undefined : Math.max(...procedures.map(({ completionDate = 0 }) => completionDate)),
    nextCheckingProcedureId: next?.procedureId,
    nextCheckingProcedureName: next?.procedureName,
  };
};

/** The current procedure. Undefined if the form is finished. */
export const procedureDue = (
  form: InspectionForm,
  definitions: readonly ProcedureDefinition[],
): CurrentProcedure | undefined => {
  const procedures = form.procedures ?? [];
  const index = procedures.findIndex(({ state }) => state !== 'done');
  const due = procedures[index];
  const definition = definitions.find(({ id }) => sameId(id, due?.procedureId)) as Definition | undefined;
  if (!due || !definition) return undefined;
  const last = due.records?.at(-1)?.id;
  const items = definition.procedureItems.map(
    ({ id, name }): CheckItem => ({ itemId: id, itemName: name, isChecked: isTicked(due, id) }),
  );
  return {
    inspectionId: form.id,
    procedureId: due.procedureId,
    procedureName: due.procedureName,
    currentIndex: index + 1,
    procedureItems: items,
    // The server does not know a check that waits here.
    lastRecordId: isLocalId(last) ? undefined : last,
    lastCompletionDate: Math.max(0, ...procedures.map(({ completionDate = 0 }) => completionDate)) || undefined,
  };
};
