import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Page, read, readList } from '#/transport/ask';
import { type QueryValues, query } from '#/transport/query';
import { requestJSON } from '#/transport/request';
import { type AssignmentRecord, getBegunStep, type RectificationRecord } from '../bills';
import { writeBill } from '../bills/write';
import type {
  ItemStandard,
  MeasurementBill,
  MeasurementBody,
  MeasurementInfo,
  MeasurementItemRecord,
  MeasurementNode,
  MeasurementReview,
  Participant,
  ReviewBody,
} from './measurementRecords';

export type * from './measurementRecords';

const inProject = (projectId: Id) => `/measurement/${projectId}`;
const inventory = (projectId: Id) => `${inProject(projectId)}/measurementInventory`;
const inspections = (projectId: Id) => `${inProject(projectId)}/measurementInspection`;
const rectifications = (projectId: Id) => `${inProject(projectId)}/measurementRectification`;
const reviews = (projectId: Id) => `${inProject(projectId)}/measurementReviews`;
const dictionary = '/measurement/measurementDict';
const dictionaryOf = (projectId: Id) => `${inProject(projectId)}/measurementDict`;

/** Paths of the reads. The offline store uses them, too. Each state is a separate query parameter. */
export const measurementPaths = {
  list: (projectId: Id, page: number, size: number, states: readonly string[], filters?: QueryValues | null) => {
    const sorted = query({ sort: 'updateTime,desc', page, size });
    const chosen = states.filter(Boolean).map((qcState) => query({ qcState }));
    return `${inventory(projectId)}/all?${[sorted, ...chosen, query(filters ?? {})].filter(Boolean).join('&')}`;
  },
  detail: (projectId: Id, billId: Id) => `${inventory(projectId)}/${billId}/detail`,
  begunReview: (projectId: Id, inspectionId: Id) => `${reviews(projectId)}/staged?${query({ inspectionId })}`,
  /** The elements of a model at which one type of work was measured. */
  elements: (projectId: Id, modelId: Id, partialId?: Id | null) =>
    `${inventory(projectId)}/all/model/${modelId}/elements?${query({ partialId: partialId || undefined })}`,
  /** The current results of some elements. */
  measured: (projectId: Id, modelId: Id, partialId?: Id | null, elementIds: Id[] = []) =>
    `${inventory(projectId)}/all/model/${modelId}/elements/Inspections?${query({
      partialId: partialId || undefined,
      elementIds: elementIds.length ? elementIds : undefined,
    })}`,
  partials: `${dictionary}/partials`,
  /** An item with its standard. */
  item: (itemId: Id) => `${dictionary}/items/${itemId}`,
};

/**
 * The bills of one state, the last changed first. The state "history" returns earlier measurements of the same place.
 */
export const getMeasurementInventoryAll = (
  projectId: Id,
  state = '',
  page = 0,
  size = 10,
  filters?: QueryValues | null,
) => {
  if (state !== 'history')
    return requestJSON<Page<MeasurementInfo>>(measurementPaths.list(projectId, page, size, [state], filters));
  const values = query({ sort: 'updateTime,desc', page, size, ...filters });
  return requestJSON<Page<MeasurementInfo>>(`${inventory(projectId)}/history?${values}`);
};

/** The same with a start date, to update the copies on the device. */
export const getMeasurementInventoryAllByDate = (
  projectId: Id,
  state: string,
  page = 0,
  size = 10,
  filters?: QueryValues | null,
  startDate?: string | null,
) => getMeasurementInventoryAll(projectId, state, page, size, { startDate, ...filters });

/** The measured points on a drawing. */
export const getMeasurementInventoryDrawingPositions = (projectId: Id, drawingFileId: Id) =>
  requestJSON<unknown[]>(`${inventory(projectId)}/all/drawings/${drawingFileId}/drawingPositions`);

export const getElementIdsByModelId = (projectId: Id, modelId: Id, partialId?: Id | null) =>
  readList<Id>(measurementPaths.elements(projectId, modelId, partialId), {}, { kind: 'kept' });

/** The current results of an element. */
export interface MeasuredElement {
  elementId: Id;
  items?: Pick<MeasurementItemRecord, 'itemName' | 'isOk'>[];
}

export const getListByElementIds = (projectId: Id, modelId: Id, partialId?: Id | null, elementIds: Id[] = []) =>
  readList<MeasuredElement>(measurementPaths.measured(projectId, modelId, partialId, elementIds), {}, { kind: 'kept' });

export const searchMeasurementInventoryFuzzyMatchResults = (projectId: Id, keywords: string, page: number, size = 10) =>
  requestJSON<Page<MeasurementInfo>>(`${inventory(projectId)}/fuzzyMatchResults?${query({ keywords, page, size })}`);

/** How many bills are in each state. */
export const getMeasurementInventorySummary = (projectId: Id) =>
  requestJSON<{ qcState: string; count: number }[]>(`${inventory(projectId)}/all/qcState/summary`);

export const getMeasurementInventoryDetail = (projectId: Id, billId: Id) =>
  requestJSON<MeasurementBill>(measurementPaths.detail(projectId, billId));

/** Describes a form for the queue of unsent forms. `words` distinguishes it from others of its kind. */
const waiting = (name: string, words = '', formId?: Id) => {
  const title = t(name);
  return { dataType: 'measurement', formId, taskName: title, title, content: words.trim() };
};

/** An unfinished measurement is saved as a draft, a finished one is submitted. */
interface Step {
  address: string;
  isDraft?: boolean;
}
const save: Step = { address: '', isDraft: true };
const submit: Step = { address: '/commit' };

/** A measurement that was begun offline is sent with all its records. */
const creation =
  ({ address, isDraft }: Step) =>
  (projectId: Id, body: MeasurementBody, submitKey?: string, words?: string) =>
    writeBill<{ id?: Id; code?: string }>(`${inspections(projectId)}${address}`, {
      method: 'POST',
      body,
      submitKey,
      proof: 'id',
      waiting: { ...waiting('实测实量检查单', words), isDraft },
    });

const change =
  ({ address, isDraft }: Step) =>
  (projectId: Id, billId: Id, body: MeasurementBody, submitKey?: string, words?: string) =>
    writeBill(`${inspections(projectId)}/${billId}${address}`, {
      method: 'PUT',
      body,
      submitKey,
      waiting: { ...waiting('实测实量检查单', words, billId), isDraft },
    });

export const createSaveMeasurementInspection = creation(save);
export const editSaveMeasurementInspection = change(save);
export const createSubmitMeasurementInspection = creation(submit);
export const editSubmitMeasurementInspection = change(submit);

/** `submitKey` is that of a form that waits for the bill. The deletion replaces this form. */
export const createDeleteMeasurementInspection = (projectId: Id, billId: Id, submitKey?: string, words?: string) =>
  writeBill(`${inspections(projectId)}/${billId}`, {
    method: 'DELETE',
    submitKey,
    waiting: waiting('实测实量检查单', `${words ?? ''} ${t('删除单据')}`.trim(), billId),
  });

/** Marks a failed bill as qualified. */
export const qualifiedMeasurementInspection = (projectId: Id, billId: Id, words?: string) =>
  writeBill(`${inspections(projectId)}/${billId}/qualified`, {
    method: 'PUT',
    waiting: waiting('实测实量检查单', `${words ?? ''} ${t('设为合格')}`.trim(), billId),
  });

export const createSubmitMeasurementRectification = (projectId: Id, body: RectificationRecord, submitKey?: string) =>
  writeBill(`${rectifications(projectId)}/commit`, {
    method: 'POST',
    body,
    submitKey,
    waiting: waiting('实测实量整改单', body.description, body.inspectionId),
  });

/** These correct or withdraw a rectification to which nobody has reacted yet. */
export const editSubmitMeasurementRectification = (projectId: Id, rectificationId: Id, body: RectificationRecord) =>
  writeBill(`${rectifications(projectId)}/${rectificationId}/commit`, { method: 'PUT', body });

export const deleteMeasurementRectification = (projectId: Id, rectificationId: Id) =>
  writeBill(`${rectifications(projectId)}/${rectificationId}`, { method: 'DELETE' });

export const getMeasurementRectificationInfo = (projectId: Id, billId: Id) =>
  getBegunStep<RectificationRecord>(rectifications(projectId), billId);

export const measurementRectificationAssignment = (projectId: Id, body: AssignmentRecord) =>
  writeBill(`${rectifications(projectId)}/assignment`, {
    method: 'POST',
    body,
    waiting: waiting('实测实量整改单指派', body.assignmentUsers[0]?.userNameTo, body.inspectionId),
  });

/** The unfinished review of a bill, or null. The reply is kept, so that the user can continue offline. */
export const getMeasurementReviewInfo = (projectId: Id, inspectionId: Id) =>
  requestJSON<MeasurementReview | null>(measurementPaths.begunReview(projectId, inspectionId), { kind: 'kept' });

/** Saves a review. Without an id, this creates one. */
export const editSaveMeasurementReview = (
  projectId: Id,
  reviewId: Id | undefined,
  body: ReviewBody,
  submitKey?: string,
) => {
  const { inspectionId } = body.baseInfo ?? {};
  const draft = { ...waiting('实测实量复查单', '', inspectionId), isDraft: true };
  if (reviewId)
    return writeBill<{ id?: Id }>(`${reviews(projectId)}/${reviewId}`, {
      method: 'PUT',
      body,
      submitKey,
      waiting: draft,
    });
  const begunAt = inspectionId ? measurementPaths.begunReview(projectId, inspectionId) : undefined;
  return writeBill<{ id?: Id }>(reviews(projectId), {
    method: 'POST',
    body,
    submitKey,
    proof: 'id',
    waiting: { ...draft, begunAt },
  });
};

/** Submits a review. Without an id, it is sent as a whole. */
export const editSubmitMeasurementReview = (
  projectId: Id,
  reviewId: Id | undefined,
  body: ReviewBody,
  submitKey?: string,
) => {
  const { description, inspectionId } = body.stateInfo ?? {};
  const form = { body, submitKey, waiting: waiting('实测实量复查单', description, inspectionId) };
  return reviewId
    ? writeBill(`${reviews(projectId)}/${reviewId}/commit`, { method: 'PUT', ...form })
    : writeBill(`${reviews(projectId)}/commit`, { method: 'POST', ...form });
};

export const createSaveMeasurementReview = (projectId: Id, body: ReviewBody, submitKey?: string) =>
  editSaveMeasurementReview(projectId, undefined, body, submitKey);

export const createSubmitMeasurementReview = (projectId: Id, body: ReviewBody, submitKey?: string) =>
  editSubmitMeasurementReview(projectId, undefined, body, submitKey);

export const deleteMeasurementReview = (projectId: Id, reviewId: Id) =>
  writeBill(`${reviews(projectId)}/${reviewId}`, { method: 'DELETE' });

/** The types of work that can be measured. */
export const getPartials = () =>
  requestJSON<{ id: Id; name: string }[]>(measurementPaths.partials, { kind: 'copyFirst' });

/** The types of building elements. Each has its own items to measure. */
export const getElementTypeList = (projectId: Id) =>
  readList<{ elementTypeId: Id; name: string }>(`/pmbasic/elementType/${projectId}`, {}, { kind: 'copyFirst' });

/** The whole item catalogue as a flat list. */
export const getMeasurementItems = () => requestJSON<MeasurementNode[]>(`${dictionary}/items`, { kind: 'copyFirst' });

/**
 * An item with its standard. The copy is normally used only if the server cannot be reached, because tolerances decide
 * what is rebuilt.
 */
export const getMeasurementItem = (itemId: Id, isCopyEnough = false) =>
  read<ItemStandard>(measurementPaths.item(itemId), {}, { kind: isCopyEnough ? 'copyFirst' : 'kept' });

export const getMeasurementDictDeptTypes = (projectId: Id) =>
  requestJSON<Participant[]>(`${dictionaryOf(projectId)}/deptTypes`, { kind: 'copyFirst' });

/** The role of the user's own firm in a measurement. */
export const getMeasurementDictCurrentDeptType = (projectId: Id) =>
  requestJSON<Participant[]>(`${dictionaryOf(projectId)}/currentDeptType`, { kind: 'copyFirst' });
