import { newKey } from '#/core/ids';
import { logError } from '#/core/log';
import { inOrder } from '#/platform/inOrder';
import type { SentWrite } from '#/services/bills/slots';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { idIn } from '#/transport/receipt';
import { getData } from '#/transport/rest';
import { userFolder } from '../../dataFolders';
import { newItem, TaskItemStates } from '../../projectQueues';
import { isWithheld } from '../../projectQueues/serverRequests';
import { kindOf } from '../downloads/BillStore';
import { presentPlace, renewBill } from '../downloads/downloadBills';
import { recordOfDetail } from '../recordOfDetail';
import { closeTodo, copyOf, isNewerThanCopy, tidyEntries } from './copies';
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

/** In milliseconds. The server is still working on a change after its reply, so the copies are updated later. */
const SOON = 3000;

const renewSoon = () =>
  setTimeout(() => void keepRenewing().catch((error) => logError('copies of records', error)), SOON);

/** With `isGuess` the change is only assumed, and the next reply of the server about the record overrides it. */
const add = async (entries: Entries, sent: SentWrite, folder: string, isGuess = false): Promise<void> => {
  const { answer, submitKey = newKey(), ...form } = sent;
  const { dataType, formId, isDraft } = form;
  const id = formId ?? idIn(answer);
  if (!id) return;
  const entry = entries.at(dataType, id);
  const isPresent = folder === userFolder();
  const known = entry.row ?? (isPresent ? await copyOf(dataType, id) : undefined);
  const since = isGuess ? undefined : known?.updateTime;
  const state = { taskItemState: TaskItemStates.synchronized, retData: answer };
  const change = newItem<SentForm>({ ...form, ...state, id: submitKey, since });
  // A change whose reply was lost may come twice. After a deletion, no earlier change matters.
  const earlier = isDeletion(change) ? [] : entry.changes.filter((one) => one.id !== submitKey);
  entry.changes = [...earlier, change];
  await entries.keep(entry, true);
  if (!isDraft) await closeTodo(dataType, id, folder, isGuess);
};

/**
 * Notes a change of the user that the server has stored, sent by a page or by the queue. `folder` is that of its
 * project. The record counts as changed at once, even after a restart, until the server has returned all of it again.
 */
export const noteChange = async (sent: SentWrite, folder = userFolder()): Promise<void> => {
  // If the device is full, the change is known at least until the client ends.
  await withEntries((entries) => add(entries, sent, folder), folder).catch((error) =>
    logError('a change of a record', error),
  );
  renewSoon();
};

/**
 * The same for records that are no longer in their lists, because others have changed or deleted them. A filtered list
 * may also lack a record because of the user's own change.
 */
export const noteMissing = async (
  entries: Entries,
  dataType: string,
  rows: readonly Row[],
  folder: string,
  isFiltered = true,
): Promise<void> => {
  for (const row of rows) {
    const { changes = [], row: known } = entries.find(dataType, row.id) ?? {};
    // The user's own deletion must stay, because it also overrides replies to earlier requests.
    if (changes.some(isDeletion)) continue;
    if (isFiltered && (changes.some((form) => isMissingFrom(form, row)) || isOlder(row, known))) continue;
    await add(entries, { dataType, formId: row.id, url: '', method: 'DELETE', answer: undefined }, folder, true);
    renewSoon();
  }
};

type Place = ReturnType<typeof presentPlace>;

/**
 * Updates the copy of a record. If the user has downloaded bills of this kind, a new bill of the user is added to them.
 * Returns whether the record still exists, or undefined if the device has no copy.
 */
const renewCopy = async ({ dataType, recordId: id, changes }: Entry, place: Place): Promise<boolean | undefined> => {
  const kind = kindOf(dataType);
  const maker = changes.find(({ formId }) => !formId);
  const { inspectionType, typeId, segmentId, segmentName } = Object(maker?.body);
  const made = { id, inspectionType, typeId, segmentId, segmentName };
  const isWanted = kind && maker && (await place.store.count(kind)) > 0;
  const bill = kind && ((await place.store.find(kind, id)) ?? (isWanted ? made : undefined));
  if (bill) return renewBill(kind, bill, place);
  const path = (await copyOf(dataType, id, place))?.path;
  if (!path || changes.some(isDeletion)) return undefined;
  try {
    // The handling of the reply updates the copy that came with the to-do.
    await place.ask((options) => getData(path, {}, options));
    return true;
  } catch (error) {
    if (!isWithheld(error)) throw error;
    return false;
  }
};

const renewChanged = async (): Promise<void> => {
  if (!reachesServer()) return;
  const place = presentPlace();
  // Their to-dos may have been removed since.
  await tidyEntries(place);
  const isChanged = ({ isKept, changes }: Entry) => isKept && changes.length > 0;
  const changed = await withEntries((entries) => entries.all().filter(isChanged), place.owner);
  for (const entry of changed) {
    const known = [...entry.changes];
    try {
      const isThere = await renewCopy(entry, place);
      // A reply that comes after the user has left the project updates no copy. The next visit renews the rest.
      if (userFolder() !== place.owner) return;
      await withEntries(async (entries) => {
        if (isThere === false) return entries.forget(entry);
        // Without a copy, nothing is stored for the next start. Until then, the changes are kept that the record's page
        // does not contain. Lists leave out readings and checks, so they count only if the page was never loaded.
        const seen = recordOfDetail(entry.detail ?? entry.row) as Partial<Row>;
        const counts = (form: SentForm) => !isThere && isMissingFrom(form, seen);
        entry.changes = entry.changes.filter((form) => !known.includes(form) || counts(form));
        return entries.keep(entry, isThere === true && (await isNewerThanCopy(entry, place)));
      }, place.owner);
    } catch (error) {
      logError('the copy of a record', error);
      background.later();
    }
  }
};

/** On a slow line the next change comes before the copies of the last one are there. */
const turns = inOrder();

const background = keepTrying('copies of records', () => turns('renewal', renewChanged));

/**
 * Updates the copies of changed records, now and whenever the network returns, until the server has returned all
 * changes.
 */
export const keepRenewing = background.begin;
