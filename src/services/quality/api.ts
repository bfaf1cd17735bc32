import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { reachesServer } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { type JsonReply, type OuterOptions, requestJSON } from '#/transport/request';
import { billRequests, getPlacedBills, type PlacedBill } from '../bills';
import { loadCatalogueCheckpoints } from '../bills/catalogueCheckpoints';
import { hasWebForms } from '../bills/checkCatalogue';
import { submitIssue } from '../bills/checkIssues';

const requests = billRequests({
  key: 'quality',
  segments: {
    inspection: 'qualityInspection',
    practice: 'qualityPractice',
    acceptance: 'qualityAcceptance',
    acceptance_new: 'qualityAcceptanceNew',
  },
  checkpoint: { id: 'qualityCheckpointId', name: 'qualityCheckpointName' },
});

export const createSubmitInspection: typeof requests.submit = (projectId, type, body, ...form) =>
  type === 'inspection' && hasWebForms()
    ? submitIssue(projectId, body, ...form)
    : requests.submit(projectId, type, body, ...form);

export const qualityRequests = { ...requests, submit: createSubmitInspection };

export const createSaveInspection = qualityRequests.save;
export const editSubmitInspection = qualityRequests.editSubmit;
export const editSaveInspection = qualityRequests.editSave;
export const createDeleteInspection = qualityRequests.remove;
export const createSubmitRepair = qualityRequests.rectify;
export const editSubmitRepair = qualityRequests.editRectification;
export const deleteRepair = qualityRequests.removeRectification;
export const createSubmitReview = qualityRequests.review;
export const editSubmitReview = qualityRequests.editReview;
export const deleteReview = qualityRequests.removeReview;
export const getRepairInfo = qualityRequests.begunRectification;
export const getReviewInfo = qualityRequests.begunReview;
export const qualityRectificationAssignment = qualityRequests.assignRectification;
export const qualityReviewAssignment = qualityRequests.assignReview;
export const getQualityInspectionAll = qualityRequests.list;
export const searchQualityData = qualityRequests.search;
export const getQualityInspectionSummary = qualityRequests.countStates;
export const getInspectionAndPracticeSummary = qualityRequests.countTypes;
export const getQualityInspectionDetail = qualityRequests.detail;
export const getQualityPracticeDetail = qualityRequests.practice;

const { stats } = qualityRequests;

export const getQualityFlawTrend = stats('flawTrend');
export const getQualityFlawStatusDistribution = stats('flawStatusDistribution');
export const getQualityFlawLevelDistribution = stats('flawLevelDistribution');
export const getQualityConstructionCompanyDistribution = stats('constructionCompanyDistribution');
export const getQualityTimelyCompletionRateDistribution = stats('timelyCompletionRateDistribution');

/** An entry of the checkpoint catalogue: a group, or an item with the defaults of a bill for it. */
export interface Checkpoint {
  id: Id;
  parentId?: Id | null;
  name?: string;
  code?: string;
  /** Set on groups, with any value. */
  hasContent?: boolean | null;
  /** How to check the item. */
  requirement?: string | null;
  /** Standard phrases, one per line. */
  description?: string | null;
  rectificationDescription?: string | null;
  flawLevel?: string | null;
  /** Days until the deadline. */
  lastRectificationDate?: number | string | null;
}

/** The defaults of a bill for an item. */
export type Standard = Pick<
  Checkpoint,
  'description' | 'flawLevel' | 'lastRectificationDate' | 'rectificationDescription'
>;

export interface CheckpointOptions {
  /** Another address for the catalogue, with its request options. */
  server?: string;
  option?: OuterOptions;
  /** A catalogue that is already loaded. */
  datas?: Checkpoint[];
  checkpointId?: Id;
  businessTypeId?: Id;
}

const wholeCatalogue = (projectId: Id, { checkpointId: checkPointId = '', businessTypeId }: CheckpointOptions) => {
  // The device only has the whole catalogue, for all types of buildings.
  const wanted = reachesServer() ? { businessTypeId, checkPointId } : { checkPointId: '' };
  return `/quality/${projectId}/checkpoints/templates/whole?${query({ ifOther: true, ...wanted })}`;
};

/** The catalogue as a flat list. Concealed work has a catalogue of its own. */
export const getCheckPoints = async (
  projectId: Id,
  type?: string | { code: string } | null,
  options: CheckpointOptions = {},
): Promise<JsonReply<Checkpoint[]> | undefined> => {
  const code = typeof type === 'object' ? type?.code : type;
  if (code === 'acceptance' || code === 'acceptance_new') {
    const address = EditionConfig.userNewAcceptanceStandard()
      ? '/quality/concealedItems/tree'
      : wholeCatalogue(projectId, { checkpointId: options.checkpointId });
    return requestJSON(address, { kind: 'copyFirst' });
  }
  if (code && hasWebForms()) return { data: await loadCatalogueCheckpoints(options) };
  if (options.datas) return { data: options.datas };
  if (options.server) {
    const asked: OuterOptions = { kind: 'copyFirst', ...options.option, isBasicData: true };
    return requestJSON(options.server, asked);
  }
  return requestJSON(wholeCatalogue(projectId, options), { kind: 'copyFirst' });
};

export const getQualityCheckpointsProject = (projectId: Id, checkpointId: Id) =>
  requestJSON<Checkpoint>(`/quality/${projectId}/quality/checkpoints/project/${checkpointId}`);

export const getStandardsItems = (templateId: Id) =>
  requestJSON<Record<string, unknown>[]>(`/quality/acceptanceStandard/templates/${templateId}/standards/items`);

/** Bills that are placed on a model. */
export const getElements = (projectId: Id, modelFileId: Id) =>
  getPlacedBills(qualityRequests.paths.onModel(projectId, modelFileId));

/** A bill that is placed on several models shown as one. */
interface IntegratedBill extends Omit<PlacedBill, 'elementId' | 'position'> {
  integrationModelElementId: Id;
  integrationModelPosition?: string;
}

export const getIntegratedElements = (projectId: Id, integrateId: Id) =>
  getPlacedBills<IntegratedBill>(`/quality/${projectId}/qualityInventory/all/integrations/${integrateId}/elements`);

/** The positions of bills on a drawing. */
export const getBluePrintDots = (projectId: Id, drawingFileId: Id) =>
  getPlacedBills(qualityRequests.paths.onDrawing(projectId, drawingFileId));

export interface InspectionCompany {
  id: Id;
  name: string;
}

export const getInspectionCompanies = (projectId: Id) =>
  requestJSON<InspectionCompany[]>(`/quality/${projectId}/inspectionCompanies`, { kind: 'copyFirst' });

/** The type of the user's firm in the project. */
export const getQualityInventoryCurrentDeptType = (projectId: Id) =>
  requestJSON<string>(`/quality/${projectId}/qualityInventory/currentDeptType`);

/** Pictures that show how a photo of the given kind should look. */
export const getPhotoExampleSetting = (code = 'quality_acceptance_audit') =>
  requestJSON<{ files?: { url: string }[] }>(`/quality/photoExampleSetting/byCode?${query({ code })}`);
