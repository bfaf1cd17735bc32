/*
 * Holds the addresses of the safety requests. Those for bills come from one `billRequests` object,
 * set up with this module's segments and checkpoint fields, and are exported again under separate
 * names. The others are put together here from a project, model, drawing or item id, and go
 * through `requestJSON` or the helpers for placed bills, lists and records.
 */
import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { read, readList } from '#/transport/ask';
import { requestJSON } from '#/transport/request';
import { billRequests, getPlacedBills, type HazardItem, type StatsQuery } from '../bills';
import type { Checkpoint, InspectionCompany } from '../quality/api';

/**
 * The keys of `segments` are the types of bills set up for safety. Unlike quality, there is no
 * `acceptance_new` among them.
 */
export const safetyRequests = billRequests({
  key: 'safety',
  segments: { inspection: 'safetyInspection', practice: 'safetyPractice', acceptance: 'safetyAcceptance' },
  checkpoint: { id: 'safetyCheckpointId', name: 'safetyCheckpointName', sendsBoth: true },
});

/**
 * This and the following exports are the very functions of `safetyRequests`. Their behaviour is
 * defined in `billRequests`, which quality uses too, so a change there affects both modules.
 */
export const createSubmitSafetyInspection = safetyRequests.submit;
export const createSaveSafetyInspection = safetyRequests.save;
export const editSubmitSafetyInspection = safetyRequests.editSubmit;
export const editSaveSafetyInspection = safetyRequests.editSave;
export const createDeleteSafetyInspection = safetyRequests.remove;
export const createSubmitSafetyRepair = safetyRequests.rectify;
export const editSubmitSafetyRepair = safetyRequests.editRectification;
export const deleteSafetyRepair = safetyRequests.removeRectification;
export const createSubmitSafetyReview = safetyRequests.review;
export const editSubmitSafetyReview = safetyRequests.editReview;
export const deleteSafetyReview = safetyRequests.removeReview;
export const getSafetyRepairInfo = safetyRequests.begunRectification;
export const getSafetyReviewInfo = safetyRequests.begunReview;
export const safetyRectificationAssignment = safetyRequests.assignRectification;
export const safetyReviewAssignment = safetyRequests.assignReview;
export const getSafetyInventoryAll = safetyRequests.list;
export const searchSafetyData = safetyRequests.search;
export const getSafetyInspectionSummary = safetyRequests.countStates;
export const getSafetyInspectionAndPracticeSummary = safetyRequests.countTypes;
export const getSafetyInspectionDetail = safetyRequests.detail;
export const getSafetyPracticeDetail = safetyRequests.practice;

/**
 * `stats` takes the name of a statistic and returns a function of the project and the query. The
 * exports below are such functions, except where the query has to be adapted first.
 */
const { stats } = safetyRequests;

export const getSafetyLurkingPerilTrend = stats('lurkingPerilTrend');
export const getSafetyLurkingPerilTypeDistribution = stats('lurkingPerilTypeDistribution');
/** Some editions count only hazards by state. */
export const getSafetyLurkingPerilStatusDistribution = (projectId: Id, values: StatsQuery) =>
  stats('lurkingPerilStatusDistribution')(
    projectId,
    EditionConfig.exeptAccepted() ? { ...values, inspectionType: 'inspection' } : values,
  );
export const getSafetyConstructionCompanyDistribution = stats('constructionCompanyDistribution');
export const getSafetyTimelyCompletionRateDistribution = stats('timelyCompletionRateDistribution');

/**
 * Gives the companies and the hazard items the same request kind, so that it is chosen in one
 * place.
 */
const getBasics = <T>(path: string) => requestJSON<T>(path, { kind: 'copyFirst' });

/**
 * Unlike the quality catalogue, this is asked for without a checkpoint or building type, and
 * without a request kind.
 */
export const getSafetyCheckPoints = (projectId: Id) =>
  requestJSON<Checkpoint[]>(`/safety/${projectId}/checkpoints/templates/whole?ifOther=true`);

export const getSafetyCheckpointsProject = (projectId: Id, checkpointId: Id) =>
  requestJSON<Checkpoint>(`/safety/${projectId}/safety/checkpoints/project/${checkpointId}`);

export const getSafetyStandardsItems = (templateId: Id) =>
  requestJSON<Record<string, unknown>[]>(`/safety/acceptanceStandard/templates/${templateId}/standards/items`);

/** Bills that are placed on a model. */
export const getSafetyElements = (projectId: Id, modelFileId: Id) =>
  getPlacedBills(safetyRequests.paths.onModel(projectId, modelFileId));

export const getSafetyFacilityAcceptanceElements = (projectId: Id, modelFileId: Id) =>
  requestJSON<Record<string, unknown>[]>(`/safety/${projectId}/facilityAcceptance/model/${modelFileId}/elements`);

/** The positions of bills on a drawing. */
export const getSafetyBluePrintDots = (projectId: Id, drawingFileId: Id) =>
  getPlacedBills(safetyRequests.paths.onDrawing(projectId, drawingFileId));

/**
 * The address differs from the quality one in its extra segment and in its spelling, so the two
 * cannot share one pattern.
 */
export const getSafetyInspectionCompanies = (projectId: Id) =>
  getBasics<InspectionCompany[]>(`/safety/${projectId}/safetyInventory/inspectionCompanys`);

/**
 * The base for both the list and a single item, which keeps the two addresses in step.
 */
const hazardItems = '/safety/safetyLurkingPerilItems';

/** The address at which this edition has the hazard items. */
export const hazardItemsPath = (): string =>
  EditionConfig.useStandardDefaultSetting() ? `${hazardItems}/tree` : hazardItems;

/** The hazard items. Other types of patrols have a service of their own. */
export const getSafetyLurkingPerilItems = <Item = HazardItem>(service = hazardItemsPath()) =>
  getBasics<Item[]>(service);

/**
 * The default is the plain address even in editions whose list comes from `/tree`: item 7 is read
 * from `/safety/safetyLurkingPerilItems/7`. With another service, the id is appended to that
 * address instead.
 */
export const getSafetyLurkingPerilItem = (id: Id, service = hazardItems) => getBasics<HazardItem>(`${service}/${id}`);

/** The dangers that a project has identified in one period. */
export interface HazardRegister {
  id: Id;
  name?: string;
  committed?: boolean;
  createTime?: number;
  creatorName?: string;
}

/** A source of danger, or the group to which it belongs. */
export interface HazardSource {
  id: Id;
  /**
   * The `id` of the group. Groups and sources share one array, so the tree has to be built from
   * this field.
   */
  parentId?: Id | null;
  name?: string;
  /** Set on groups. */
  responsibleUserName?: string;
  selected?: boolean;
  precaution?: string;
  accident?: string;
  type?: string;
  category?: string;
}

export const getSafetyHazrds = ({ projectId }: { projectId: Id }) =>
  readList<HazardRegister>(`/safety/${projectId}/hazards`);

/**
 * `data` is a field of the register itself and holds its sources; it is not the `data` of a reply.
 * It may be absent, so callers need a fallback.
 */
export const getSafetyHazrdDetail = ({ projectId, id }: { projectId: Id; id: Id }) =>
  read<HazardRegister & { data?: HazardSource[] }>(`/safety/${projectId}/hazards/${id}`);
