/*
 * Sends a new quality problem to the check catalogue's service instead of the bill paths.
 * `submitIssue` finds the catalogue entry, lets `toIssue` translate the bill, writes it and
 * unwraps the reply, so that callers receive the same `CreatedBill` as from an ordinary
 * submission.
 */
import { formatUnixtimestampSimple } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { JsonReply } from '#/transport/request';
import { type BillBody, type CreatedBill, waitingBill } from '.';
import { type CatalogueEntry, checkTypes, findCheck } from './checkCatalogue';
import type { Notice } from './notices';
import type { Written } from './slots';
import { writeBill } from './write';

/**
 * Skips empty parts. Splitting a path and joining it again therefore drops stray slashes: "/A//B"
 * becomes "A/B".
 */
const joined = (names: readonly (string | undefined)[], mark: string) => names.filter(Boolean).join(mark);
const idsOf = (people: BillBody['reviewers']) => people?.map(({ userId }) => userId);

/** A problem in the format of the catalogue's service. `item` is the entry that was checked. */
const toIssue = (bill: BillBody, item?: CatalogueEntry) => ({
  description: bill.description,
  fieldPhotos: bill.files,
  fieldVideos: bill.videos,
  segmentId: bill.segmentId,
  segmentName: bill.segmentName,
  apartment: joined([bill.buildingName, bill.unitName, bill.floorName, bill.roomName], '-'),
  buildingId: bill.buildingId,
  buildingName: bill.buildingName,
  unitId: bill.unitId,
  unitName: bill.unitName,
  floorId: bill.floorId,
  floorName: bill.floorName,
  apartmentId: bill.roomId,
  apartmentName: bill.roomName,
  checkItemId: bill.qualityCheckpointId,
  checkItemName: bill.qualityCheckpointName,
  catalogName: joined((bill.qualityCheckpointFullPath ?? '').split('/'), '/') || (item?.catalogName ?? ''),
  checkItems: item && [item],
  tag: item?.tag,
  guide: item?.guide,
  degree: bill.flawLevel,
  rectification: bill.rectificationDescription,
  responsibleDeptId: bill.constructionCompanyId,
  responsibleDeptName: bill.constructionCompanyName,
  responsibleDeptType: 'SGDW',
  responsiblePersonId: bill.responsibleUserId,
  responsiblePersonName: bill.responsibleUserName,
  recheckPersonIds: idsOf(bill.reviewers),
  ccPersonIds: idsOf(bill.notificationUsers),
  scenarioCode: checkTypes.quality,
  needRectification: bill.needRectification,
  projectId: bill.projectId,
  projectName: bill.projectName,
  sourceType: (bill.relation as { type?: string } | undefined)?.type,
  rectificationDate: formatUnixtimestampSimple(bill.lastRectificationDate),
});

/** Submits a new problem to the service of the check catalogue, for tenants that use one. */
export const submitIssue = async (
  projectId: Id,
  bill: BillBody,
  submitKey?: string,
  notice?: Notice,
): Promise<JsonReply<CreatedBill> & Written> => {
  // Must come before the write, as the issue embeds the entry. A bill without a checkpoint gives
  // undefined and is sent without one. If the catalogue fails to load and no earlier copy will do,
  // this throws and nothing is written.
  const item = await findCheck(checkTypes.quality, bill.qualityCheckpointId);
  // The body is in the service's format, so `record` keeps the bill itself with the waiting form.
  const reply = await writeBill<CreatedBill & { data?: CreatedBill }>(
    `/tellan-check/fulfillment/projects/${projectId}/tasks/0/issues`,
    {
      method: 'POST',
      body: toIssue(bill, item),
      submitKey,
      proof: 'id',
      notice,
      waiting: { ...waitingBill('quality', 'inspection', bill), record: bill },
    },
  );
  // A queued reply is passed on untouched. Otherwise the service's own `data` wrapper is removed:
  // `{ data: { id: 5 } }` becomes `{ id: 5 }`.
  return reply.isQueued ? reply : { ...reply, data: reply.data?.data ?? {} };
};
