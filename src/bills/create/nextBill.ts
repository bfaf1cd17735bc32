/*
 * Copies the type of a bill, its place, and the companies and people named on it into a new
 * object, and leaves out the rest, such as the description.
 */
import type { BillBody } from '#/services/bills';

/** The values that the next bill of a round takes over from the last one. */
const kept = [
  'inspectionType',
  'segmentId',
  'segmentName',
  'buildingId',
  'buildingName',
  'unitId',
  'unitName',
  'floorId',
  'floorName',
  'roomId',
  'roomName',
  'otherBuildingId',
  'otherBuildingName',
  'otherBuildingCode',
  'addressCode',
  'addressName',
  'inspectionCompanyId',
  'inspectionCompanyName',
  'constructionCompanyId',
  'constructionCompanyName',
  'responsibleUserId',
  'responsibleUserName',
  'responsibleUserTitle',
  'reviewers',
  'notificationUsers',
] as const satisfies (keyof BillBody)[];

type NextBill = Pick<BillBody, (typeof kept)[number]>;

/**
 * A listed key that the bill lacks is still set, to undefined. Lists such as `reviewers` are
 * shared with the bill.
 */
export const nextBill = (bill: NextBill): NextBill =>
  Object.fromEntries(kept.map((key) => [key, bill[key]])) as unknown as NextBill;
