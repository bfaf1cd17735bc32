import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { withoutNulls } from '#/core/withoutNulls';
import { inOrder } from '#/platform/inOrder';
import type { BillInfo } from '#/services/bills';
import { type InspectionForm, inspectionFormPaths } from '#/services/inspectionForms';
import { reachesServer } from '#/transport/network/connection';
import type { JsonReply } from '#/transport/request';
import { getData } from '#/transport/rest';
import { OfflineBillData, OfflineTaskData, userFolder } from '../../dataFolders';
import { serverRequests } from '../../projectQueues/serverRequests';
import { mayWorkOffline } from '../../projectState';
import { LocalDataFileLoader } from '../../storedReplies';
import { inventory, isOfOtherProject, lists, patrols, places, practices } from '../addresses';
import { dataTypes } from '../downloads/BillStore';
import { recordOfDetail } from '../recordOfDetail';
import { Query, selectBills, wasOpened } from '../selectBills';
import { copyOf, isNewerThanCopy, presentCopies, reopenTodo } from './copies';
import {
  type Entries,
  type Entry,
  isDeletion,
  isMissingFrom,
  isOlder,
  type Row,
  type SentForm,
  withEntries,
} from './entries';
import { detailPath, isUntouched, rowsIn } from './findKnown';
import { noteMissing } from './noteChange';

/** The procedures of a form type are stored beside the records, by the id of the type. */
export const PROCEDURES = 'procedures';

/** Requests run one after the other, because the user needs the connection, too. */
const turns = inOrder();

const isDetailKnown = (dataType: string, { id, updateTime }: Row): Promise<boolean> =>
  withEntries((entries) => {
    const detail = entries.find(dataType, id)?.detail;
    return detail !== undefined && recordOfDetail(detail).updateTime === updateTime;
  });

/**
 * Requests what a list leaves out, unless it is known by then, so that the user can continue if the network is lost.
 * The replies are handled like those to a user who opens a record.
 */
const prefetchDetails = (
  dataType: string,
  rows: readonly Row[],
  pathTo = (row: Row) => detailPath(dataType, row),
): void => {
  if (!rows.length || !mayWorkOffline()) return;
  const { ask } = serverRequests();
  const owner = userFolder();
  void turns('ahead', async () => {
    for (const row of rows) {
      if (userFolder() !== owner || !reachesServer()) return;
      if (await isDetailKnown(dataType, row)) continue;
      const answer = ask((options) => getData(pathTo(row), {}, options));
      await answer.catch((error) => logError('what a list leaves out', error));
    }
  });
};

/**
 * A record that the server returns exists, unless the user has deleted it just now. It contains all forms that were
 * sent while its time was unknown: those that created it, or were sent from another project.
 */
const reconcileChanges = async (entry: Entry, row: Row, folder: string): Promise<void> => {
  const counts = (form: SentForm) => !isDeletion(form) || (form.since !== undefined && isMissingFrom(form, row));
  entry.changes = entry.changes.filter(counts);
  for (const form of entry.changes) form.since ??= 0;
  // The reply may be older than the user's last change, which has closed the to-do.
  if (!entry.changes.some((form) => isMissingFrom(form, row))) await reopenTodo(entry.dataType, row, folder);
};

type Missing = (entries: Entries) => Promise<readonly Row[]>;

/** Notes the records of a list, and those that are missing in it although they are known. */
const noteRows = (dataType: string, rows: readonly Row[], missing: Missing, isFiltered = true): Promise<void> => {
  const place = presentCopies();
  return withEntries(async (entries) => {
    for (const row of rows) {
      const entry = entries.at(dataType, row.id);
      if (isOlder(row, entry.row)) continue;
      entry.row = row;
      await reconcileChanges(entry, row, place.owner);
      await entries.keep(entry, await isNewerThanCopy(entry, place));
    }
    await noteMissing(entries, dataType, await missing(entries), place.owner, isFiltered);
  }, place.owner);
};

/** The list of places names their section, which their pages may leave out. */
const sectionOf = (row: object = {}): object => {
  const { typeId, segmentId, segmentName } = row as InspectionForm;
  return typeId === undefined ? {} : { typeId, segmentId, segmentName };
};

/** Notes the full record from its page. The request may be older than the last change of the user. */
const noteRecord = (dataType: string, row: Row, detail: unknown, renewCopies?: () => Promise<void>): Promise<void> => {
  const place = presentCopies();
  return withEntries(async (entries) => {
    const entry = entries.at(dataType, row.id);
    if (isOlder(row, entry.row)) return;
    const maker = entry.changes.find(({ formId }) => !formId);
    const known = entry.row ?? (await copyOf(dataType, row.id, place)) ?? maker?.body;
    Object.assign(entry, { row: { ...sectionOf(known), ...row }, detail });
    // The changes must not be forgotten before the copies contain them.
    await renewCopies?.();
    await reconcileChanges(entry, row, place.owner);
    await entries.keep(entry, await isNewerThanCopy(entry, place));
  }, place.owner);
};

/** The records that each list has shown, by its address without the page. */
const shownRows = new Map<string, Map<string, Row>>();

interface Page {
  content?: BillInfo[];
  last?: boolean;
  totalPages?: number;
}

/**
 * The records that a list has shown before and no longer contains. Lists start with the last changed record, so only
 * the first page proves this: a bill that changes while further pages load has moved to the first one.
 */
const missingIn = (address: string, { content, last, totalPages = 1 }: Page): Row[] => {
  // An empty reply does not mean that there are no records.
  if (!content) return [];
  const isBeginning = !new Query(address.split('?')[1] ?? '').number('page', 0);
  const list = `${userFolder()}${address.replace(/\b(page|size)=\d+/g, '')}`;
  const before = shownRows.get(list) ?? new Map<string, Row>();
  const times = content.map(({ updateTime = 0 }) => updateTime);
  const isInOrder = times.every((time, index) => time <= (times[index - 1] ?? time));
  const end = (last ?? totalPages <= 1) ? 0 : (times.at(-1) ?? Infinity);
  const isMissing = ({ id, updateTime = 0 }: Row) => updateTime > end && !content.some((bill) => sameId(bill.id, id));
  const missing = isBeginning && isInOrder ? [...before.values()].filter(isMissing) : [];
  for (const { id } of missing) before.delete(String(id));
  for (const bill of content) before.set(String(bill.id), bill);
  shownRows.set(list, before);
  return missing;
};

const noteBills = (dataType: string, address: string, page: Page): Promise<void> => {
  const { content: bills = [] } = page;
  const missing = missingIn(address, page);
  // Nobody can change the type of a bill.
  const isFiltered = /[?&](?!(?:sort|page|size|inspectionTypes)=)/.test(address);
  const noted = noteRows(dataType, bills, async () => missing, isFiltered);
  const waiting = selectBills(bills, new Query('sources=REVIEWER'));
  // Measurements are always requested: their readings are only on their own page, and the server does not note who has
  // opened it. The user continues his drafts there, too.
  const wanted =
    dataType === dataTypes.measurement
      ? [...waiting, ...selectBills(bills, new Query('sources=MINE&qcState=staged'))]
      : waiting.filter((bill) => !isUntouched(bill) && wasOpened(bill));
  prefetchDetails(dataType, wanted);
  return noted;
};

/** The list of a section is complete, so a missing place was deleted. */
const notePlaces = (typeId: Id, segmentId: Id, forms: readonly InspectionForm[]): Promise<void> => {
  const dataType = dataTypes.inspectionForms;
  const isMissing = (row: Row) => {
    const form = row as InspectionForm;
    const isThere = forms.some(({ id }) => sameId(id, form.id));
    return !isThere && sameId(form.typeId, typeId) && sameId(form.segmentId, segmentId);
  };
  const rows = forms.map((form) => ({ ...form, typeId, segmentId }));
  return noteRows(dataType, rows, async (entries) => (await rowsIn(entries, dataType)).filter(isMissing));
};

type ReplyHandler = (
  groups: readonly string[],
  data: unknown,
  renewCopies: () => Promise<void>,
) => Promise<void> | undefined;

const noteBillDetail: ReplyHandler = ([, dataType = ''], data, renewCopies) => {
  const isThere = Boolean(Object(data).inspectionInfo);
  return isThere ? noteRecord(dataType, recordOfDetail(data) as Row, data, renewCopies) : undefined;
};

const notePlaceList: ReplyHandler = ([, , text = ''], data) => {
  const query = new Query(text);
  const [[typeId], [segmentId]] = [query.all('typeId'), query.all('segmentId')];
  if (!typeId || !segmentId || !Array.isArray(data)) return undefined;
  const forms = data as InspectionForm[];
  const noted = notePlaces(typeId, segmentId, forms);
  prefetchDetails(PROCEDURES, [{ id: typeId }], () => inspectionFormPaths.procedures(typeId));
  // If nothing was checked at a place yet, the list contains everything.
  const begun = forms.filter(({ state }) => state === 'doing');
  prefetchDetails(dataTypes.inspectionForms, begun);
  return noted;
};

const handlers: [pattern: RegExp, hear: ReplyHandler][] = [
  ...lists.map((list): [RegExp, ReplyHandler] => [
    list,
    ([address, dataType = ''], data) => noteBills(dataType, address ?? '', Object(data)),
  ]),
  [new RegExp(`${inventory}/[^/]+/detail$`), noteBillDetail],
  [new RegExp(`${patrols}/\\w+/[^/?]+$`), noteBillDetail],
  [
    new RegExp(`${practices}/[^/?]+$`),
    (groups, data, renewCopies) => noteBillDetail(groups, { inspectionInfo: data, progressInfos: [] }, renewCopies),
  ],
  [new RegExp(`${places}\\?(.*)$`), notePlaceList],
  [
    new RegExp(`${places}/[^/?]+$`),
    (_groups, data, renewCopies) => noteRecord(dataTypes.inspectionForms, data as Row, data, renewCopies),
  ],
  [
    /^\/statistic\/inspection\/types\/([^/]+)\/procedures$/,
    ([, id = ''], data) => noteRecord(PROCEDURES, { id }, data),
  ],
];

/** The latest request to each path whose reply was noted. */
const latest = new Map<string, number>();

/** Notes what the server returns about records. `order` is higher for requests that were sent later. */
export const noteReply = (path: string, reply: JsonReply<unknown>, order: number): void => {
  if (isOfOtherProject(path)) return;
  const owner = userFolder();
  /** Copies from a download or a to-do are updated when the user opens the record. */
  const renewCopies = async () => {
    for (const store of [OfflineTaskData(owner), OfflineBillData(owner)])
      if (await store.has(path)) await LocalDataFileLoader.keep(store, path, reply);
  };
  for (const [pattern, handle] of handlers) {
    const groups = pattern.exec(path);
    if (!groups) continue;
    // On a slow line, an earlier reply may arrive last. A new record that it lacks would count as deleted.
    if (order < (latest.get(path) ?? 0)) return;
    latest.set(path, order);
    handle(groups, withoutNulls(reply.data), renewCopies)?.catch((error) =>
      logError('what is heard of records', error),
    );
  }
};
