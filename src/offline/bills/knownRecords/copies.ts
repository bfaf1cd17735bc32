import { type Id, sameId } from '#/core/ids';
import { withoutNulls } from '#/core/withoutNulls';
import type { BillInfo } from '#/services/bills';
import type { QueryValues } from '#/transport/query';
import { covertUrl } from '#/transport/restPlaceholders';
import { OfflineTaskData, userFolder } from '../../dataFolders';
import { hasCopy, projectQueues, TaskItemStates, type TodoTask } from '../../projectQueues';
import { keptValue } from '../../storedReplies';
import { BillStore, kindOf } from '../downloads/BillStore';
import { recordOfDetail } from '../recordOfDetail';
import { Query, selectBills } from '../selectBills';
import { type Entry, isOlder, type Row, withEntries } from './entries';

const { isEqual, synchronized, syncPending } = TaskItemStates;

const todosOf = async (dataType: string, folder?: string) => {
  const queues = projectQueues(folder);
  await queues.loadForms();
  const queue = queues.taskDataTask;
  return { queue, todos: queue.taskItems.filter((todo) => todo.dataType === dataType && hasCopy(todo)) };
};

/** The path of the full record behind a to-do. */
const todoPath = (todo: TodoTask): string =>
  covertUrl(todo.detailConfig?.urls?.[0] ?? '', todo as unknown as QueryValues);

const recordOfTodo = (todo: TodoTask): Promise<Row | undefined> => {
  const read = (copy: unknown) => {
    const row = recordOfDetail(withoutNulls(Object(keptValue(copy)).data));
    return row.id === undefined ? undefined : (row as Row);
  };
  return OfflineTaskData()
    .extract(todoPath(todo), read)
    .catch(() => undefined);
};

/**
 * The downloaded records of one type, by condition or with the to-dos, as they were then. The copy of an answered to-do
 * is outdated, unless the server has returned the record since.
 */
export const copiesOf = async (dataType: string, entries: readonly Entry[]): Promise<Map<string, Row>> => {
  const kind = kindOf(dataType);
  const copies = new Map<string, Row>();
  const add = (row: Row) => {
    if (!isOlder(row, copies.get(String(row.id)))) copies.set(String(row.id), row);
  };
  const knownIds = new Set(entries.map(({ recordId }) => String(recordId)));
  const { todos } = await todosOf(dataType);
  const current = todos.filter(({ state, formId }) => !isEqual(state, synchronized) || knownIds.has(String(formId)));
  for (const row of await Promise.all(current.map(recordOfTodo))) if (row) add(row);
  for (const row of kind ? await new BillStore().list<Row>(kind) : []) add(row);
  return copies;
};

/** The folder and store of the copies. Get this only once for longer work, because the user may change the project. */
interface Place {
  owner: string;
  store: BillStore;
}

export const presentCopies = (): Place => ({ owner: userFolder(), store: new BillStore() });

/** The same for one record: the time of its copy, and for a to-do the path from which the copy came. */
export const copyOf = async (
  dataType: string,
  id: Id,
  { owner, store } = presentCopies(),
): Promise<(Partial<Row> & { path?: string }) | undefined> => {
  const kind = kindOf(dataType);
  const bill = kind && (await store.find<Row>(kind, id));
  if (bill) return bill;
  const todo = (await todosOf(dataType, owner)).todos.find(({ formId }) => sameId(formId, id));
  return todo && { updateTime: todo.updateTime, path: todoPath(todo) };
};

/**
 * Whether an entry is newer than the copy on the device. Only such entries are stored, the others end with the client.
 */
export const isNewerThanCopy = async ({ dataType, recordId, row, changes }: Entry, place: Place): Promise<boolean> => {
  const copy = await copyOf(dataType, recordId, place);
  return changes.length > 0 || (copy !== undefined && copy.updateTime !== row?.updateTime);
};

/** Removes stored entries whose copies are gone, because every start reads all stored entries. */
export const tidyEntries = (place: Place): Promise<void> =>
  withEntries(async (entries) => {
    for (const entry of entries.all())
      if (entry.isKept && !(await isNewerThanCopy(entry, place))) await entries.keep(entry, false);
  }, place.owner);

/**
 * Closes the to-do of a record that was handled on its own page, or is gone. If this is only assumed, the to-do is also
 * marked as outdated, so that the next reply of the server can reopen it.
 */
export const closeTodo = async (dataType: string, id: Id, folder: string, isGuess: boolean): Promise<void> => {
  const { queue, todos } = await todosOf(dataType, folder);
  const todo = todos.find(({ formId }) => sameId(formId, id));
  if (!todo || isEqual(todo.state, synchronized)) return;
  Object.assign(todo, { state: synchronized, ...(isGuess && { updateTime: 0 }) });
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};

/** If a record waits for the user again, according to the server, its to-do is reopened. */
export const reopenTodo = async (dataType: string, row: Row, folder: string): Promise<void> => {
  const { queue, todos } = await todosOf(dataType, folder);
  const todo = todos.find(({ formId }) => sameId(formId, row.id));
  if (!todo || !isEqual(todo.state, synchronized) || row.updateTime === todo.updateTime) return;
  if (!selectBills([row as BillInfo], new Query('sources=REVIEWER')).length) return;
  // No sent form belongs to the to-do any more, and the next list of to-dos updates its data.
  Object.assign(todo, { state: syncPending, updateTime: 0 });
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};
