import type { Id } from '#/core/ids';
import type { BillFileRecord } from '../bills';
import { query } from '../query';
import { requestJSON } from '../request';

/** What a form checks; its procedures are checked one after the other. */
export interface FormType {
  id: Id;
  name: string;
  /** A name, or an address. */
  icon?: string;
}

export interface ProcedureDefinition {
  id: Id;
  name: string;
  orderNum?: number;
  procedureItems?: { id: Id; name: string }[];
}

export interface CheckItem {
  itemId: Id;
  itemName: string;
  isChecked?: boolean;
}

export interface CheckUser {
  userId: Id;
  userName: string;
  phone?: string;
}

export interface CheckRecord {
  id: Id;
  procedureId?: Id;
  checkDate?: number;
  description?: string;
  checkUsers?: CheckUser[];
  checkedProcedureItems?: CheckItem[];
  /** Photos and videos alike. */
  files?: BillFileRecord[];
}

export type CheckState = 'todo' | 'doing' | 'done';

export interface FormProcedure {
  procedureId: Id;
  procedureName: string;
  orderNum?: number;
  state?: CheckState;
  completionDate?: number;
  records?: CheckRecord[];
}

/** One checked place. */
export interface InspectionForm {
  id: Id;
  typeId?: Id;
  segmentId?: Id;
  segmentName?: string;
  building?: string;
  position?: string;
  state?: CheckState;
  completionDate?: number;
  updateTime?: number;
  creatorId?: Id;
  nextCheckingProcedureId?: Id;
  nextCheckingProcedureName?: string;
  /** In their order; lists leave them out. */
  procedures?: FormProcedure[];
}

/** The procedure that is due, with what is still to be ticked. */
export interface CurrentProcedure {
  inspectionId?: Id;
  procedureId: Id;
  procedureName: string;
  currentIndex?: number;
  procedureItems?: CheckItem[];
  description?: string;
  lastRecordId?: Id;
  /** When the procedure before it was finished. */
  lastCompletionDate?: number;
}

export interface FormPlace {
  building: string;
  position: string;
}

export type NewForm = FormPlace & { typeId: Id; segmentId?: Id; segmentName?: string };

export interface NewCheckRecord {
  procedureId: Id;
  procedureName: string;
  checkedProcedureItems: CheckItem[];
  description: string;
  checkDate: number;
  checkUsers: CheckUser[];
  files: BillFileRecord[];
  lastRecordId: Id | null;
}

const forms = (projectId: Id) => `/statistic/${projectId}/inspectionForms`;

/** Forms are checked with the server only. */
const read = <T>(path: string, syncKey?: string) => requestJSON<T>(path, { method: 'GET', online: true, syncKey });

const write = <T>(method: 'POST' | 'PUT' | 'DELETE', path: string, body?: object, idempotencyKey?: string) =>
  requestJSON<T>(path, { method, online: true, idempotencyKey, ...(body && { body: JSON.stringify(body) }) });

export const getInspectionFormTypes = () => read<FormType[]>('/statistic/inspection/types', 'getInspectionFormTypes');

export const getInspectionFormProcedureItems = (typeId: Id) =>
  read<ProcedureDefinition[]>(`/statistic/inspection/types/${typeId}/procedures`);

export const getInspectionForms = (projectId: Id, typeId: Id, segmentId: Id) =>
  read<InspectionForm[]>(`${forms(projectId)}?${query({ segmentId, typeId })}`);

export const getInspectionFormDetail = (projectId: Id, formId: Id) =>
  read<InspectionForm>(`${forms(projectId)}/${formId}`, 'getInspectionFormDetail');

export const getInspectionFormCurrentProcedure = (projectId: Id, formId: Id) =>
  read<CurrentProcedure>(`${forms(projectId)}/${formId}/currentProcedure`, 'getInspectionFormCurrentProcedure');

export const addInspectionForm = (projectId: Id, body: NewForm, submitKey?: string) =>
  write<unknown>('POST', forms(projectId), body, submitKey);

export const editInspectionForm = (projectId: Id, formId: Id, body: FormPlace, submitKey?: string) =>
  write<unknown>('PUT', `${forms(projectId)}/${formId}`, body, submitKey);

export const deleteInspectionForm = (projectId: Id, formId: Id) =>
  write<unknown>('DELETE', `${forms(projectId)}/${formId}`);

export const submitInspectionFormRecords = (projectId: Id, formId: Id, body: NewCheckRecord, submitKey?: string) =>
  write<{ inspectionFormIsClosed?: number | boolean }>(
    'POST',
    `${forms(projectId)}/${formId}/records`,
    body,
    submitKey,
  );

/** A whole form that was filled in without a network. */
export const submitInspectionFormsBatch = (projectId: Id, body: object) =>
  write<{ id?: Id }>('POST', `${forms(projectId)}/inBatch`, body);

export const submitInspectionFormsRecordsBatch = (projectId: Id, body: object, formId: Id) =>
  write<{ id?: Id }>('POST', `${forms(projectId)}/${formId}/records/inBatch`, body);
