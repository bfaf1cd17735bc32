import type { Id } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import { worksOffline } from '#/transport/network/connection';
import type { QueryValues } from '#/transport/query';
import { covertUrl } from '#/transport/restPlaceholders';
import { LocalDataFileLoader } from '../answers';
import { projectQueues, TaskItemStates, type TodoTask } from '../projectQueues';
import { BillStore, kindOf } from './BillStore';
import { shownBills } from './shownBills';

const { isEqual, finished, synchronized } = TaskItemStates;

/** Else the device only knows what lists have shown, and cannot say how many there are, or that there are none. */
export const wereTakenAlong = async (dataType: string): Promise<boolean> => {
  const kind = kindOf(dataType);
  return worksOffline() || (kind !== undefined && (await new BillStore().count(kind)) > 0);
};

const billBehind = async (todo: TodoTask): Promise<{ id: Id } | undefined> => {
  const [url = ''] = todo.detailConfig?.urls ?? [];
  const path = covertUrl(url, todo as unknown as QueryValues);
  const detail = await LocalDataFileLoader.loadData(path).catch(() => undefined);
  return Object(detail?.data).inspectionInfo;
};

/** What waits for the user comes to the device with the basic data of a project. What he has answered since is another. */
const downloadedTodos = async (dataType: string): Promise<{ id: Id }[]> => {
  const queues = projectQueues();
  await queues.loadForms();
  const isOpen = (todo: TodoTask) => todo.dataType === dataType && !isEqual(todo.state, synchronized);
  const todos = queues.taskDataTask.loadTaskItems(finished).filter(isOpen);
  const bills = await Promise.all(todos.map(billBehind));
  return bills.filter((bill) => bill !== undefined);
};

/**
 * The records of a kind that the device has. Who loses the network where none were taken along keeps what lists have shown,
 * and what waits for him.
 */
export const knownBills = async <Bill extends { id: Id } = BillInfo>(dataType: string): Promise<Bill[]> => {
  if (!(await wereTakenAlong(dataType))) {
    const known = [...(await downloadedTodos(dataType)), ...shownBills.all(dataType)];
    return [...new Map(known.map((bill) => [String(bill.id), bill])).values()] as Bill[];
  }
  const kind = kindOf(dataType);
  return kind ? new BillStore().list<Bill>(kind) : [];
};
