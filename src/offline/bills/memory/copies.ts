import { type Id, sameId } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import type { QueryValues } from '#/transport/query';
import { covertUrl } from '#/transport/restPlaceholders';
import { LocalDataFileLoader } from '../../answers';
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
  for (const todo of (await todosOf(dataType)).todos) {
    const isAnswered = isEqual(todo.state, synchronized);
    if (isAnswered && !entries.some(({ recordId }) => sameId(recordId, todo.formId))) continue;
    const row = await behind(todo);
    if (row) add(row);
  }
  for (const row of kind ? await new BillStore().list<Row>(kind) : []) add(row);
  return copies;
};

/** The same for one record: its time, as far as the device has a copy, and where that of a to-do comes from. */
export const copyOf = async (dataType: string, id: Id): Promise<(Partial<Row> & { path?: string }) | undefined> => {
  const kind = kindOf(dataType);
  const bill = kind && (await new BillStore().find<Row>(kind, id));
  if (bill) return bill;
  const todo = (await todosOf(dataType)).todos.find(({ formId }) => sameId(formId, id));
  return todo && { updateTime: todo.updateTime, path: pathBehind(todo) };
};

/** The device keeps what is newer than its copy; all else goes with the running client. */
export const isNews = async ({ dataType, recordId, row, changes }: Entry): Promise<boolean> => {
  const copy = await copyOf(dataType, recordId);
  return changes.length > 0 || (copy !== undefined && copy.updateTime !== row?.updateTime);
};

/** Takes off the device what was newer than copies that are gone. */
export const tidyEntries = (folder: string): Promise<void> =>
  withEntries(async (entries) => {
    for (const entry of entries.all()) await entries.keep(entry, await isNews(entry));
  }, folder);

/** A record was handled by its own page: nothing more is to be done for its to-do. */
export const answerTodo = async (dataType: string, id: Id, folder: string): Promise<void> => {
  const { queue, todos } = await todosOf(dataType, folder);
  const todo = todos.find(({ formId }) => sameId(formId, id));
  if (!todo || isEqual(todo.state, synchronized)) return;
  todo.state = synchronized;
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};

/** A record that the server shows to wait for the user once more is a to-do again. */
export const reopenTodo = async (dataType: string, row: Row): Promise<void> => {
  const { queue, todos } = await todosOf(dataType);
  const todo = todos.find(({ formId }) => sameId(formId, row.id));
  if (!todo || !isEqual(todo.state, synchronized) || row.updateTime === todo.updateTime) return;
  if (!selectBills([row as BillInfo], new Query('sources=REVIEWER')).length) return;
  // No form that was sent belongs to it, and its data come anew with the next list of to-dos.
  Object.assign(todo, { state: syncPending, updateTime: 0 });
  await queue.saveTask(todo);
  queue.sendChangedNotice();
};
