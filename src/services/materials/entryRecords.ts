/*
 * Reads and writes the entry records of equipment and materials in a project. Every address starts
 * with the same project path; reads return pages, lists or single records, and creating and
 * editing share one function that sends the body. Saving and submitting differ in the address,
 * where submitting adds `/commit`. No function here publishes `ENTRY_RECORDS_CHANGED`, so this is
 * left to the code that calls them.
 */
import { QC_STATE_EDIT, QC_STATE_NOT_STANDARD, QC_STATE_STANDARD } from '#/core/constants';
import type { Id } from '#/core/ids';
import { ownTopic } from '#/platform/events';
import { read, readList, readPage, readRecord } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import { requestJSON } from '#/transport/request';
import { getPlacedBills } from '../bills/placed';

/** A record was saved, submitted or deleted. */
export const ENTRY_RECORDS_CHANGED = ownTopic('ENTRY_RECORDS_CHANGED');

/** Equipment and materials that came to the site. */
export interface EquipmentAcceptance {
  id: Id;
  code?: string;
  updateTime?: number;
  /** Submitted. */
  committed?: boolean;
  /** Up to standard. */
  qualified?: boolean;
  files?: { objectId: string; name?: string }[];
  /**
   * Further fields are let through as `unknown`, so their type has to be checked before use.
   */
  [field: string]: unknown;
}

/**
 * The last word is singular. The deliveries in `index.ts` use the plural, which is a different
 * address.
 */
const acceptances = (projectId: Id) => `/quality/${projectId}/facilityAcceptance`;

/** The filters of the tabs. Any other tab shows everything. */
const states: Record<string, QueryValues> = {
  [QC_STATE_EDIT]: { committed: false },
  [QC_STATE_STANDARD]: { committed: true, qualified: true },
  [QC_STATE_NOT_STANDARD]: { committed: true, qualified: false },
};

/**
 * The state becomes query values: `QC_STATE_NOT_STANDARD` adds `committed: false` never, but
 * `committed: true` and `qualified: false`. An unknown state gives undefined, and spreading that
 * adds no filter.
 */
export const equipmentList = (projectId: Id, state: string, page: number, size: number, sort: string) =>
  readPage<EquipmentAcceptance>(acceptances(projectId), { page, size, sort, ...states[state] });

/**
 * Only the state of drafts is filtered here. For any other state the condition is false, which
 * spreads to nothing, so the reply covers all records in the range of dates, and the caller has to
 * tell their states apart.
 */
export const equipmentListByDate = (
  projectId: Id,
  state: string,
  page: number,
  size: number,
  startDate: string,
  endDate: string,
) =>
  readPage<EquipmentAcceptance>(acceptances(projectId), {
    page,
    size,
    sort: 'updateTime,desc',
    startDate,
    endDate,
    ...(state === QC_STATE_EDIT && states[state]),
  });

/** The number of records in each state. */
export const equipmentListNum = (projectId: Id) =>
  read<Record<string, number>>(`${acceptances(projectId)}/state/summary`);

export const equipmentAcceptanceCompanies = (projectId: Id) =>
  readList<{ id: Id; name: string }>(`${acceptances(projectId)}/acceptanceCompanys`);

export const searchEquipmentData = (projectId: Id, keywords: string, page: number, size: number) =>
  readPage<EquipmentAcceptance>(`${acceptances(projectId)}/fuzzyMatchResults`, { keywords, page, size });

/** What was installed at an element of a model: an entry record with a `facilityId`, or a delivery with a state. */
export type BuiltIn = EquipmentAcceptance & { elementId: Id; facilityId?: Id; qcState?: string };

export const getQualityFacilityAcceptanceElements = (projectId: Id, modelFileId: Id) =>
  getPlacedBills<BuiltIn>(`${acceptances(projectId)}/model/${modelFileId}/elements`);

export const equipmentDetail = (projectId: Id, id: Id) =>
  readRecord<EquipmentAcceptance>(`${acceptances(projectId)}/${id}`);

export const equipmentDelete = (projectId: Id, id: Id) =>
  requestJSON(`${acceptances(projectId)}/${id}`, { method: 'DELETE' });

/**
 * The body is text that the caller has already serialized. Only a POST asks for an id as proof,
 * because a PUT names a record whose id is known.
 */
const write = (method: 'POST' | 'PUT', path: string, body: string, idempotencyKey?: string) =>
  requestJSON<{ id: Id; code?: string }>(path, {
    method,
    body,
    idempotencyKey,
    proof: method === 'POST' ? 'id' : undefined,
  });

export const equipmentCreateSave = (projectId: Id, body: string, submitKey?: string) =>
  write('POST', acceptances(projectId), body, submitKey);

export const equipmentCreateSubmit = (projectId: Id, body: string, submitKey?: string) =>
  write('POST', `${acceptances(projectId)}/commit`, body, submitKey);

/**
 * Edits take no submit key, unlike the two functions that create a record.
 */
export const equipmentEditSave = (projectId: Id, id: Id, body: string) =>
  write('PUT', `${acceptances(projectId)}/${id}`, body);

export const equipmentEditSubmit = (projectId: Id, id: Id, body: string) =>
  write('PUT', `${acceptances(projectId)}/${id}/commit`, body);
