import {
  formatUnixtimestamp,
  QC_STATE_FILTER,
  QC_STATE_REVIEWED,
  QC_STATE_STAGED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  QC_STATE_WAIT_FOR_TRACK,
  toQcStateShow,
} from '#/core/constants';
import { storage } from '#/core/session';
import type { BillFilter, BillInfo, BillTypeCode } from '#/services/bills';
import { type Page, pageOf } from '#/transport/ask';
import { requireList } from '#/transport/request';
import type { BillFeature } from './feature';

export interface BillQuery {
  /** The tab: empty for all, `QC_STATE_WAIT_FOR_TRACK`, `QC_STATE_STAGED`, or `QC_STATE_FILTER` with a `filter`. */
  qcState?: string;
  inspectionType?: BillTypeCode;
  checkpointId?: BillFilter['checkpointId'];
  checkpointName?: string;
  filter?: BillFilter;
}

const PAGE = 10;
const SEARCH_PAGE = 20;
const nothing: Page<BillInfo> = { content: [], last: true };

/** Contractors only rectify. If the tenant separates the firms, they do not see what waits for others. */
const waiting = (feature: BillFeature, type?: BillTypeCode): BillFilter =>
  storage.isSGDW() && (feature.config().form.limitUser || type !== 'inspection')
    ? { qcState: [QC_STATE_UNRECTIFIED] }
    : { sources: ['MINE', 'CC', 'REVIEWER'], qcState: [QC_STATE_UNRECTIFIED, QC_STATE_UNREVIEWED] };

const filterOf = (feature: BillFeature, { qcState, inspectionType, filter }: BillQuery): BillFilter | undefined => {
  if (qcState === QC_STATE_FILTER) return filter;
  if (qcState === QC_STATE_WAIT_FOR_TRACK) return waiting(feature, inspectionType);
  if (qcState === QC_STATE_STAGED) return { qcState: [QC_STATE_STAGED], practiceQcStates: [QC_STATE_STAGED] };
  return filter ?? {};
};

/**
 * A page of the current project's bills, the last changed ones first. The filter tab is empty until there is a filter.
 */
export async function loadBills(
  feature: BillFeature,
  page: number,
  query: BillQuery = {},
): Promise<Page<BillInfo> | undefined> {
  const filter = filterOf(feature, query);
  if (!filter) return nothing;
  const { inspectionType, checkpointId, checkpointName } = query;
  const reply = await feature.requests.list(storage.loadProject(), page, PAGE, {
    ...filter,
    ...(inspectionType && { inspectionTypes: [inspectionType] }),
    ...(checkpointId && { checkpointId, checkpointName }),
  });
  return reply && pageOf(reply.data);
}

/** A page of the bills that contain the words. */
export const searchBills = async ({ requests }: BillFeature, page: number, words: string) => {
  const reply = await requests.search(storage.loadProject(), words, page, SEARCH_PAGE);
  return reply && pageOf(reply.data);
};

/** The number of bills in each state. */
export const countBills = async (
  { requests }: BillFeature,
  { checkpointId, checkpointName, inspectionType }: BillQuery = {},
): Promise<Record<string, number> | undefined> => {
  const reply = await requests.countStates(storage.loadProject(), checkpointId, checkpointName, inspectionType);
  return reply && Object.fromEntries(requireList(reply).map(({ qcState, count }) => [qcState, count]));
};

/** The day under which a list shows a bill. */
export const dayOfBill = ({ updateTime }: BillInfo): string => formatUnixtimestamp(updateTime).slice(0, 10);

/** The label of a bill's state. If the tenant has its own label, `stateMeaning` contains the client's. */
export const stateOfBill = (feature: BillFeature, { inspectionType, qcState }: BillInfo) => {
  if (inspectionType === 'practice' && qcState === QC_STATE_REVIEWED) return {};
  const meaning = toQcStateShow(qcState);
  const { enabled, mapData = [] } = feature.config().list.inspectionStates ?? {};
  const own = enabled ? mapData.find(({ name }) => name === meaning) : undefined;
  return { state: own?.showName ?? meaning, stateMeaning: meaning };
};
