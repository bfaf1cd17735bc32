/*
 * Talks to the server about three things: the deliveries of a project, the dictionary of materials
 * and devices, and the register of equipment. A delivery begins with `commitFacilityAcceptance`,
 * whose reply carries the id that the later steps put in their address. `getFacilityDetail`
 * returns the delivery together with the results of these steps. No function here publishes
 * `FACILITIES_CHANGED`, so callers have to do it after a change.
 */
import type { Id } from '#/core/ids';
import { ownTopic } from '#/platform/events';
import { askList, read, readPage, readRecord, send } from '#/transport/ask';
import { isClientOffline } from '#/transport/network/connection';
import { type QueryValues, query } from '#/transport/query';
import type { Proof } from '#/transport/receipt';
import type { AttachmentRecord } from '#/transport/uploads';

/** A delivery was announced, judged or deleted. */
export const FACILITIES_CHANGED = ownTopic('FACILITIES_CHANGED');

/**
 * Each field of an attachment may be absent, so check it before use.
 */
type Files = readonly Partial<AttachmentRecord>[];

/** A delivery of material or of a device, as it was applied for. */
export interface FacilityInfo {
  id: Id;
  name?: string;
  qcState?: string;
  creatorId?: Id;
  supervisorUserId?: Id;
  supervisorUserName?: string;
  ownerUserId?: Id;
  /**
   * Owners can come as a single id or as a list, and both fields are optional, so readers have to
   * cope with either. The same goes for the names.
   */
  ownerUserIds?: Id[];
  ownerUserName?: string;
  ownerUserNames?: string[];
  /** The person who sends the sample. */
  sendUserId?: Id;
  segmentName?: string;
  facilityId?: Id;
  facilityName?: string;
  /** "材料类型" or "设备类型". */
  facilityType?: string;
  specification?: string;
  modelNum?: string;
  contractBrand?: string;
  brand?: string;
  /**
   * This may be text, so convert it before calculating: `'5' + 1` gives `'51'`.
   */
  quantity?: string | number;
  unit?: string;
  approachDate?: number;
  updateTime?: number;
  files?: Files;
  videos?: Files;
  /** JSON text, like all `attachments` here. */
  attachments?: string;
  description?: string;
  position?: string;
  elementName?: string;
  elementId?: string;
  kdocFileId?: string;
  manufacturer?: string;
  supplier?: string;
  acceptanceCompanyName?: string;
  acceptanceUserName?: string;
  notificationUsers?: { userName?: string }[];
  /** The items to check, as one text. */
  acceptanceContent?: string;
}

/** The findings of the supervisor or of an owner. */
export interface FacilityVerdict {
  creatorId?: Id;
  /**
   * Undefined is not the same as false: it means that the record holds no result.
   */
  qualified?: boolean;
  /** The approved items, as one text or as a JSON list with photos. */
  acceptanceContent?: string;
  certificationFiles?: Files;
  sceneFiles?: Files;
  files?: Files;
  videos?: Files;
  attachments?: string;
  firstBatch?: boolean;
  description?: string;
  sendUserId?: Id;
  sendUserName?: string;
}

export interface FacilitySample {
  quantity?: string;
  sendDate?: number | string;
  files?: Files;
}

export interface FacilityReport {
  qualified?: boolean;
  files?: Files;
  attachments?: string;
}

/** A delivery with all steps that followed. */
export interface FacilityAcceptance {
  /**
   * Only this part is certain to be there. The others are optional, so test each before reading
   * its fields.
   */
  acceptanceInfo: FacilityInfo;
  supervisorConfirmInfo?: FacilityVerdict;
  ownerConfirmInfo?: FacilityVerdict;
  ownerConfirmInfos?: FacilityVerdict[];
  testInfo?: FacilitySample;
  testReportInfo?: FacilityReport;
  retestInfo?: FacilitySample;
  retestReportInfo?: FacilityReport;
  exitConfirmInfo?: Pick<FacilityVerdict, 'description' | 'sceneFiles' | 'videos'>;
}

export interface FacilityFilter {
  segments?: readonly Id[];
  qcState?: readonly string[];
  sources?: readonly string[];
  startDate?: string;
  endDate?: string;
}

const acceptances = (projectId: Id) => `/quality/${projectId}/facilityAcceptances`;

/**
 * Makes one object for each value, since an object cannot hold the same key twice.
 * `each('qcState', ['A', 'B'])` gives `[{ qcState: 'A' }, { qcState: 'B' }]`; an undefined list
 * gives no objects.
 */
const each = (name: string, values: readonly Id[] = []): QueryValues[] => values.map((value) => ({ [name]: value }));

/** The deliveries, the last one first. A filter with several values repeats its query parameter. */
export const getFacilityAcceptances = (projectId: Id, page: number, size: number, filter: FacilityFilter = {}) => {
  const { segments, qcState, sources, startDate, endDate } = filter;
  // The order of the parts is their order in the address, so `approachDate` comes before
  // `createTime` as a sort key. They need separate objects, because both are named `sort`. Empty
  // dates become undefined rather than being passed on as empty text.
  const parts: QueryValues[] = [
    { sort: 'approachDate,desc' },
    { sort: 'createTime,desc' },
    { page, size },
    ...each('segments', segments),
    ...each('qcState', qcState),
    ...each('source', sources),
    { startDate: startDate || undefined, endDate: endDate || undefined },
  ];
  // Parts that yield no text are dropped, or they would leave a stray `&`. With page 0, size 10
  // and the states A and B, the text after the sort keys is `page=0&size=10&qcState=A&qcState=B`.
  const text = parts.map(query).filter(Boolean).join('&');
  return readPage<FacilityInfo>(`${acceptances(projectId)}?${text}`);
};

export const getFacilityCount = (projectId: Id) =>
  read<{ mineCount?: number; todoCount?: number }>(`${acceptances(projectId)}/state/summary`);

export const getFacilityDetail = (projectId: Id, id: Id) =>
  readRecord<FacilityAcceptance>(`${acceptances(projectId)}/${id}/detail`);

export const commitFacilityAcceptance = (projectId: Id, body: object, submitKey?: string) =>
  send<{ id: Id }>('POST', `${acceptances(projectId)}/commit`, body, submitKey, 'id');

export const deleteFacility = (projectId: Id, id: Id) => send('DELETE', `${acceptances(projectId)}/${id}`);

/**
 * Builds the function for one step of a delivery. `step('report', 'PUT')` called with project 7
 * and delivery 12 sends a PUT to `/quality/7/facilityAcceptances/12/report`. Method and proof are
 * fixed when the function is built; the body and the submit key come with each call.
 */
const step =
  (name: string, method: 'POST' | 'PUT' = 'POST', proof?: Proof) =>
  (projectId: Id, id: Id, body: object, submitKey?: string) =>
    send(method, `${acceptances(projectId)}/${id}/${name}`, body, submitKey, proof);

export const facilitySupervisorConfirm = step('supervisorConfirm');
export const facilityOwnerConfirm = step('ownerConfirm');
export const facilityTest = step('test', 'POST', 'answer');
export const facilityReport = step('report', 'PUT');
export const facilityExitConfirm = step('exitConfirm', 'POST', 'answer');

/**
 * Offline, this resolves to null without sending a request. Callers must keep that apart from a
 * page without matches.
 */
export const searchFacilityData = async (projectId: Id, keywords: string, page: number, size: number) =>
  !isClientOffline()
    ? readPage<FacilityInfo>(`${acceptances(projectId)}/fuzzyMatchResults`, { keywords, page, size })
    : null;

/** A category of the dictionary of materials and devices. */
export interface FacilityCategory {
  id: Id;
  props: { id?: Id; category?: string; parentId?: Id };
}

export interface FacilityProps {
  code?: string;
  name?: string;
  modelNum?: string;
  specification?: string;
  unit?: string;
  /** The category at the top. */
  category?: string;
  categoryId?: Id;
}

/** A material or a device in the dictionary. `extData` has further properties under Chinese names. */
export interface FacilityEntry {
  id: Id;
  props: FacilityProps;
  extData?: Record<string, string | undefined>;
  deleted?: boolean;
}

/**
 * Categories and entries share this address. The `entityType` in the query tells them apart, so
 * each call has to include it.
 */
const basicData = '/basis/masterData/basicData';
const dictionary = 'entityType=MaterialsFacilityDict';

export const getFacilityTypes = (filter: object = {}) =>
  askList<FacilityCategory>(`${basicData}/query?entityType=MaterialsFacilityCategory`, filter);

export const getFacilities = (filter: object) => askList<FacilityEntry>(`${basicData}/query?${dictionary}`, filter);

export const getFacilityData = (id: Id) => read<FacilityEntry>(`${basicData}/${id}?${dictionary}`);

/**
 * The body keeps its `props` wrapper here, and the reply has to prove the creation with an id.
 */
export const newFacility = (body: { props: FacilityProps }, submitKey?: string) =>
  send<{ id: Id }>('POST', `${basicData}?${dictionary}`, body, submitKey, 'id');

/** A device in the register of the project. */
export interface RegisteredEquipment {
  id?: Id;
  equipmentName?: string;
  personName?: string;
  deptName?: string;
  createDate?: number;
  livePictures?: Files;
  certificateFiles?: Files;
}

const register = '/wek-business/equipment';

/**
 * Unlike `newFacility`, this unwraps `props` and sends its content as the body.
 */
export const equipmentManagementAdd = ({ props }: { props: object }, submitKey?: string) =>
  send('POST', `${register}/save`, props, submitKey);

export const equipmentManagementDelete = ({ id }: { id: Id }) => send('DELETE', `${register}/remove/${id}`);

interface RegisterQuery {
  projectId: Id;
  tenantId: Id;
  /** The first page is 1. */
  page: number;
  size: number;
}

/**
 * The page is passed on unchanged, so a caller that counts from 0 has to add 1. The rows are in
 * `data.list` of the result, not at its top level.
 */
export const getEquimentManagementList = ({ projectId, tenantId, page, size }: RegisterQuery) =>
  read<{ data: { pages: number; list: RegisteredEquipment[] } }>(`${register}/list`, {
    tenantId,
    projectId,
    pageNum: page,
    pageSize: size,
  });
