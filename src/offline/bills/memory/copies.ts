import { type Id, sameId } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import type { QueryValues } from '#/transport/query';
import { covertUrl } from '#/transport/restPlaceholders';
import { LocalDataFileLoader } from '../../answers';
import { userFolder } from '../../fileStore';
import { projectQueues, TaskItemStates, type TodoTask } from '../../projectQueues';
import { BillStore, kindOf } from '../BillStore';
import { infoIn } from '../infoIn';
import { Query, selectBills } from '../selectBills';
import { type Entry, isOlder, type Row, withEntries } from './entries';

const { isEqual, finished, synchronized, syncPending } = TaskItemStates;

const todosOf = async (dataType: string, folder?: string) => {
  const queues = projectQueues(folder);
  await queues.loadForms();
  const queue = queues.taskDataTask;
  return { queue, todos: queue.loadTaskItems(finished).filter((todo) => todo.dataType === dataType) };
};

/** Where the server has all of the record behind a to-do. */
const pathBehind = (todo: TodoTask): string =>
  covertUrl(todo.detailConfig?.urls?.[0] ?? '', todo as unknown as QueryValues);

const behind = async (todo: TodoTask): Promise<Row | undefined> => {
  const reply = await LocalDataFileLoader.loadData(pathBehind(todo)).catch(() => undefined);
  const row = infoIn(reply?.data);
  return row.id === undefined ? undefined : (row as Row);
};

/**
 * The records of a kind that the user has taken along, by condition or with his to-dos, as they were then. Of a to-do that
 * was answered the copy is out of date, unless something was heard of it since.
 */
export const copiesOf = async (dataType: string, entries: readonly Entry[]): Promise<Map<string, Row>> => {
  const kind = kindOf(dataType);
  const copies = new Map<string, Row>();
  const add = (row: Row) => {
    if (!isOlder(row, copies.get(String(row.id)))) copies.set(String(row.id), row);
  };
  const heard = new Set(entries.map(({ recordId }) => String(recordId)));
  const { todos } = await todosOf(dataType);
  const current = todos.filter(({ state, formId }) => !isEqual(state, synchronized) || heard.has(String(formId)));
  for (const row of await Promise.all(current.map(behind))) if (row) add(row);
  for (const row of kind ? await new BillStore().list<Row>(kind) : []) add(row);
  return copies;
};

/** Whose copies are meant. Whoever is at work on them for a while takes it once: the user may go to another project. */
interface Place {
  owner: string;
  store: BillStore;
}

export const copiesHere = (): Place => ({ owner: userFolder(), store: new BillStore() });

/** The same for one record: its time, as far as the device has a copy, and where that of a to-do comes from. */
export const copyOf = async (
  dataType: string,
  id: Id,
  { owner, store } = copiesHere(),
): Promise<(Partial<Row> & { path?: string }) | undefined> => {
  const kind = kindOf(dataType);
  const bill = kind && (await store.find<Row>(kind, id));
  if (bill) return bill;
  const todo = (await todosOf(dataType, owner)).todos.find(({ formId }) => sameId(formId, id));
  return todo && { updateTime: todo.updateTime, path: pathBehind(todo) };
};

/** The device keeps what is newer than its copy; all else goes with the running client. */
export const isNews = async ({ dataType, recordId, row, changes }: Entry, place: Place): Promise<boolean> => {
  const copy = await copyOf(dataType, recordId, place);
  return changes.length > 0 || (copy !== undefined && copy.updateTime !== row?.updateTime);
};

/** Takes off the device what was newer than copies that are gone: every start reads all that is kept. */
export const tidyEntries = (place: Place): Promise<void> =>
  withEntries(async (entries) => {
    for (const entry of entries.all())
      if (entry.isKept && !(await isNews(entry, place))) await entries.keep(entry, false);
  }, place.owner);

/**
 * A record was handled by its own page, or is gone: nothing more is to be done for its to-do. Where that is a guess, the
 * to-do is out of date, so that it opens again with the next word of the server.
 */
export const answerTodo = async (dataType: string, id: Id, folder: string, isGuess: boolean): Promise<void> => {
  const { queue, todos } = await todosOf(dataType, folder);
  const todo = todos.find(({ formId }) => sameId(formId, id));
  if (!todo || isEqual(todo.state, synchronized)) return;
  Object.assign(todo, { state: synchronized, ...(isGuess && { updateTime: 0 }) });
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};

/** A record that the server shows to wait for the user once more is a to-do again. */
export const reopenTodo = async (dataType: string, row: Row, folder: string): Promise<void> => {
  const { queue, todos } = await todosOf(dataType, folder);
  const todo = todos.find(({ formId }) => sameId(formId, row.id));
  if (!todo || !isEqual(todo.state, synchronized) || row.updateTime === todo.updateTime) return;
  if (!selectBills([row as BillInfo], new Query('sources=REVIEWER')).length) return;
  // No form that was sent belongs to it, and its data come anew with the next list of to-dos.
  Object.assign(todo, { state: syncPending, updateTime: 0 });
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};
