import { writeBill } from '../../bills/write';
import type { Context } from '../../context';
import { type Checkpoint, checkpoints } from '../../data/bills/checkpoints';
import { type HazardItem, hazardItems } from '../../data/bills/hazards';
import { people } from '../../data/people';
import { get, post } from '../../router';
import { qualityService } from './quality';

type Id = number | string;

/** Converts both catalogues to the format of the web forms. */
function toEntries(items: (Checkpoint | HazardItem)[]) {
  const nameOf = (item?: Checkpoint | HazardItem) => item?.name ?? (item && 'type' in item ? item.type : '');
  return items.map((item) => ({
    id: item.id,
    parentId: item.parentId,
    type: items.some(({ parentId }) => parentId === item.id) ? 'catalog' : 'item',
    catalogId: item.parentId ?? item.id,
    catalogName: nameOf(items.find(({ id }) => id === item.parentId)),
    name: nameOf(item),
    defaultDegree: item.flawLevel,
    defaultDescription: item.description,
    defaultRectification: item.rectificationDescription,
    defaultRectificationDate: item.lastRectificationDate,
    requirementName: 'requirement' in item ? item.requirement : undefined,
    checkItemGuide: 'detail' in item ? item.detail : undefined,
  }));
}

interface Issue {
  /** Members that have the same names as in bills. */
  [field: string]: unknown;
  scenarioCode: string;
  description: string;
  fieldPhotos?: [];
  fieldVideos?: [];
  checkItemId: Id;
  checkItemName: string;
  catalogName: string;
  degree?: string;
  rectification?: string;
  rectificationDate: string;
  responsibleDeptId?: Id;
  responsibleDeptName?: string;
  responsiblePersonId?: Id;
  responsiblePersonName?: string;
  recheckPersonIds?: Id[];
  ccPersonIds?: Id[];
  apartmentId?: Id;
  apartmentName?: string;
}

/** Saves an issue as a quality bill of its project. */
function submitIssue(context: Context) {
  const { rectification, ...issue } = context.body<Issue>('checkItemId', 'description', 'scenarioCode');
  const known = context.state.of(people);
  const named = (ids: Id[] = []) =>
    ids.map((userId) => ({ userId, userName: known.find((one) => String(one.userId) === String(userId))?.name }));
  const bill = {
    ...issue,
    files: issue.fieldPhotos,
    videos: issue.fieldVideos,
    roomId: issue.apartmentId,
    roomName: issue.apartmentName,
    qualityCheckpointId: issue.checkItemId,
    qualityCheckpointName: issue.checkItemName,
    qualityCheckpointFullPath: `${issue.catalogName}/`,
    flawLevel: issue.degree,
    rectificationDescription: rectification,
    lastRectificationDate: new Date(`${issue.rectificationDate}T00:00:00`).getTime(),
    constructionCompanyId: issue.responsibleDeptId,
    constructionCompanyName: issue.responsibleDeptName,
    responsibleUserId: issue.responsiblePersonId,
    responsibleUserName: issue.responsiblePersonName,
    reviewers: named(issue.recheckPersonIds),
    notificationUsers: named(issue.ccPersonIds),
  };
  return { code: 0, data: writeBill(context, qualityService, 'qualityInspection', true, bill) };
}

export const routes = [
  get('/tellan-check/standard/checkCatalogs/catalogItemTreeView', (context) => ({
    code: 0,
    data: toEntries(context.query('checkTypeCode') === 'AQJC' ? hazardItems : checkpoints),
  })),
  post('/tellan-check/fulfillment/projects/:projectId/tasks/0/issues', submitIssue),
];
