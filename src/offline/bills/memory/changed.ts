import { newKey } from '#/core/ids';
import { logError } from '#/core/log';
import { inOrder } from '#/platform/inOrder';
import type { SentWrite } from '#/services/bills/slots';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { idIn } from '#/transport/receipt';
import { getData } from '#/transport/rest';
import { userFolder } from '../../fileStore';
import { newItem, TaskItemStates } from '../../projectQueues';
import { isRefused } from '../../projectQueues/serverRequests';
import { kindOf } from '../BillStore';
import { presentPlace, renewBill } from '../downloadBills';
import { answerTodo, copyOf, isNews, tidyEntries } from './copies';
import {
  type Entries,
  type Entry,
  isAhead,
  isDeletion,
  isOlder,
  type Row,
  type SentForm,
  withEntries,
} from './entries';

/** The server goes on working on a change after it has answered. */
const SOON = 3000;

const renewSoon = () =>
  setTimeout(() => void keepRenewing().catch((error) => logError('copies of records', error)), SOON);

/** With `isGuess` nobody has said so, and whatever the server says of the record next counts more. */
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
  // One whose answer was lost may come twice, and of a record that is gone nothing else matters.
  const earlier = isDeletion(change) ? [] : entry.changes.filter((one) => one.id !== submitKey);
  entry.changes = [...earlier, change];
  await entries.keep(entry, true);
  if (!isDraft) await answerTodo(dataType, id, folder, isGuess);
};

/**
 * Notes what the server has taken of its user's, whoever has sent it; `folder` is that of the project to which it belongs.
 * The record counts as changed at once, also after a restart, until the server has told all of it anew.
 */
export const noteChange = async (sent: SentWrite, folder = userFolder()): Promise<void> => {
  // On a full device the running client still knows of it.
  await withEntries((entries) => add(entries, sent, folder), folder).catch((error) =>
    logError('a change of a record', error),
  );
  renewSoon();
};

/** The same for records that their lists show no more: others have changed them, or they are gone. */
export const noteMissing = async (entries: Entries, dataType: string, rows: readonly Row[]): Promise<void> => {
  const folder = userFolder();
  for (const row of rows) {
    const { changes = [], row: known } = entries.find(dataType, row.id) ?? {};
    if (changes.some((form) => isAhead(form, row)) || isOlder(row, known)) continue;
    await add(entries, { dataType, formId: row.id, url: '', method: 'DELETE', answer: undefined }, folder, true);
    renewSoon();
  }
};

type Place = ReturnType<typeof presentPlace>;

/**
 * Brings the copy of a record up to date; whoever takes bills along also has those that he has made himself since. Answers
 * whether the record is still there, or nothing where the device has no copy.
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
    // Whoever hears the answer renews what came with the to-do.
    await place.ask((options) => getData(path, {}, options));
    return true;
  } catch (error) {
    if (!isRefused(error)) throw error;
    return false;
  }
};

const renewChanged = async (): Promise<void> => {
  if (!reachesServer()) return;
  const place = presentPlace();
  // Their to-dos may have gone since.
  await tidyEntries(place);
  const isChanged = ({ isKept, changes }: Entry) => isKept && changes.length > 0;
  const changed = await withEntries((entries) => entries.all().filter(isChanged), place.owner);
  for (const entry of changed) {
    const known = [...entry.changes];
    try {
      const isThere = await renewCopy(entry, place);
      await withEntries(async (entries) => {
        if (isThere === false) return entries.forget(entry);
        // Without a copy nothing is left for the next start, and until then what no list has told.
        const counts = (form: SentForm) => !isThere && isAhead(form, entry.row ?? {});
        entry.changes = entry.changes.filter((form) => !known.includes(form) || counts(form));
        return entries.keep(entry, isThere === true && (await isNews(entry, place)));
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

/** Renews the copies of what was changed, now and whenever the network comes back, until the server has told all of it. */
export const keepRenewing = background.begin;
