import { QC_STATE_STAGED, QC_STATE_UNRECTIFIED, QC_STATE_UNREVIEWED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { withoutNulls } from '#/core/withoutNulls';
import type { BillDetail, BillInfo } from '#/services/bills';
import { unseenStep } from '#/services/bills/unseenSteps';
import { patrolPath } from '#/services/patrols/api';
import type { Page } from '#/transport/ask';
import { worksOffline } from '#/transport/network/connection';
import { query } from '#/transport/query';
import type { JsonReply } from '#/transport/request';
import { getData } from '#/transport/rest';
import { serverRequests } from '../../projectQueues/serverRequests';
import { inventory, patrols } from '../addresses';
import { BillStore, dataTypes, kindOf, type ListedBill } from '../downloads/BillStore';
import { billSources } from '../downloads/billSources';
import { recordOfDetail } from '../recordOfDetail';
import { wasOpened } from '../selectBills';
import { copiesOf } from './copies';
import { type Entries, isOlder, type Row, type SentForm, withEntries } from './entries';

/** The path of the full record on the server. */
export const detailPath = (dataType: string, row: Row & { inspectionType?: string }): string => {
  const kind = kindOf(dataType);
  const projectId = storage.loadProject();
  return kind
    ? billSources[kind].detail(projectId, row as ListedBill)
    : patrolPath(projectId, row.inspectionType ?? '', row.id);
};

const newer = <Version extends Partial<Row>>(
  entry: Version | undefined,
  copy: Version | undefined,
): Version | undefined => (entry && !isOlder(entry, copy) ? entry : copy);

export const rowsIn = async (entries: Entries, dataType: string): Promise<Row[]> => {
  const ofType = entries.of(dataType);
  const rows = await copiesOf(dataType, ofType);
  for (const { recordId, row } of ofType) {
    const copy = rows.get(String(recordId));
    const known = copy || !worksOffline() ? newer(row, copy) : undefined;
    if (known) rows.set(String(recordId), known);
  }
  return [...rows.values()];
};

/**
 * The records of one type, as the server last returned them. In offline mode, these are the downloaded ones. If only
 * the network is lost, those that lists have shown are included.
 */
export const knownRows = <Known extends Row = BillInfo>(dataType: string): Promise<Known[]> =>
  withEntries((entries) => rowsIn(entries, dataType) as Promise<Known[]>);

/** The changes of the user that the server has stored since it last returned the full record, in order. */
export const sentForms = (dataType: string): Promise<SentForm[]> =>
  withEntries((entries) => entries.of(dataType).flatMap(({ changes }) => changes));

/** Whether a bill has not changed since it was submitted, so that its list contains everything. */
export const isUntouched = ({ qcState, commitTime, updateTime }: BillInfo): boolean =>
  qcState === QC_STATE_STAGED || (commitTime !== undefined && commitTime === updateTime);

/**
 * The list of measurements leaves out their readings. Those of a submitted one never change. A draft has the time of its
 * readings, so that those that the user has sent since are added.
 */
const measurementFromList = (bill: BillInfo, known: BillInfo & { items?: unknown }): BillInfo => {
  const wasDraft = known.qcState === QC_STATE_STAGED;
  if (wasDraft && bill.qcState !== QC_STATE_STAGED) return { ...known, ...bill };
  return { ...known, ...bill, items: known.items, ...(wasDraft && { updateTime: known.updateTime }) } as BillInfo;
};

/**
 * The page of a bill, made from its list. The readings of measurements are only on their page, so that must be known.
 */
const detailFromList = (dataType: string, bill: BillInfo, earlier?: BillDetail): BillDetail | undefined => {
  const unseen = isUntouched(bill) ? [] : [unseenStep(detailPath(dataType, bill), bill)];
  const progressInfos = [...(earlier?.progressInfos ?? []), ...unseen];
  if (dataType !== dataTypes.measurement) return { inspectionInfo: bill, progressInfos };
  return earlier && { inspectionInfo: measurementFromList(bill, earlier.inspectionInfo), progressInfos };
};

type Stored = () => Promise<JsonReply<unknown>>;

const lastKnown = async (dataType: string, id: Id, stored: Stored) => {
  const kind = kindOf(dataType);
  const { row, detail } = await withEntries((entries) => ({ ...entries.find(dataType, id) }));
  const listed = newer(row, (kind && (await new BillStore().find<Row>(kind, id))) ?? undefined);
  const copy = withoutNulls((await stored().catch(() => undefined))?.data);
  const isCopyNewer = detail === undefined || isOlder(recordOfDetail(detail) as Row, recordOfDetail(copy) as Row);
  return { row: listed, detail: isCopyNewer ? copy : detail };
};

/** Everything that the device knows about a bill, from its page or its list. Undefined if that is not enough. */
export const knownBill = async (dataType: string, id: Id, stored: Stored): Promise<BillDetail | undefined> => {
  const { row, detail } = await lastKnown(dataType, id, stored);
  const bill = detail as BillDetail | undefined;
  return row && (!bill || isOlder(recordOfDetail(bill) as Row, row))
    ? detailFromList(dataType, row as BillInfo, bill)
    : bill;
};

/** The same for a record whose page has the same fields as its list, and some more. */
export const knownRecord = async <Known extends Row>(
  dataType: string,
  id: Id,
  stored: Stored,
): Promise<{ row?: Known; detail?: Known }> =>
  (await lastKnown(dataType, id, stored)) as { row?: Known; detail?: Known };

/** The path of the list with everything that waits for the user in a project. */
const waitingPath = (dataType: string, projectId: string): string => {
  const kind = kindOf(dataType);
  const qcState = [QC_STATE_UNRECTIFIED, QC_STATE_UNREVIEWED];
  return kind
    ? (billSources[kind].page?.(projectId, 0, 30, { filter: { sources: ['REVIEWER'], qcState } }) ?? '')
    : `/statistic/${projectId}/projectInspections?${query({ page: 0, size: 30, sources: 'REVIEWER' })}`;
};

interface Todo {
  updateTime: number;
  /** The user has not opened the bill yet. */
  isUnopened?: boolean;
}

/**
 * Returns the bill behind a to-do from its list, if the user has never opened it: the server notes who requests its
 * page. The list lacks the history of the bill, which is loaded when the user opens it.
 */
export const unopenedBill = async (path: string, todo: Todo): Promise<JsonReply<BillDetail> | undefined> => {
  const [, dataType = '', id = ''] =
    new RegExp(`${inventory}/([^/]+)/detail$`).exec(path) ?? new RegExp(`${patrols}/\\w+/([^/?]+)$`).exec(path) ?? [];
  if (!id || dataType === dataTypes.measurement) return undefined;
  const isIt = (bill?: BillInfo) => sameId(bill?.id, id) && bill?.updateTime === todo.updateTime;
  let bill = await withEntries((entries) => entries.find(dataType, id)?.row as BillInfo | undefined);
  if (!isIt(bill)) {
    const [, projectId = ''] = /^\/\w+\/(\d+)\//.exec(path) ?? [];
    const { ask } = serverRequests();
    const answer = ask((options) => getData<Page<BillInfo>>(waitingPath(dataType, projectId), {}, options));
    const page = await answer.catch((error) => logError('what waits for the user', error));
    bill = page?.data?.content?.find(isIt);
  }
  if (!bill || wasOpened(bill)) return undefined;
  const detail = todo.isUnopened || isUntouched(bill) ? detailFromList(dataType, bill) : undefined;
  return detail && { data: detail };
};
