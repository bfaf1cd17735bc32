import { randomKey } from './randomKey';
import { type TaskItemState, TaskItemStates } from './states';

/** The members of every item in a queue. All are plain data and stored as they are. */
export interface TaskItem {
  id: string;
  taskName: string;
  /** Key of the data that the item downloads or represents. */
  dataKey: string;
  taskItemState: TaskItemState;
  ctime: number;
  /** Last change on this device. */
  mtime: number;
  /** Last change on the server. */
  updateTime: number;
  /** Set if the item replaces another one because its data has changed on the server. */
  isDataUpdate?: boolean;
  errorMsg?: string;
}

type Defaults = 'id' | 'taskName' | 'dataKey' | 'taskItemState' | 'ctime' | 'mtime' | 'updateTime';

export const newItem = <Item extends TaskItem>(given: Omit<Item, Defaults> & Partial<Pick<Item, Defaults>>): Item => {
  const now = Date.now();
  const defaults: Pick<TaskItem, Defaults> = {
    id: randomKey(),
    taskName: '',
    dataKey: '',
    taskItemState: TaskItemStates.pending,
    ctime: now,
    mtime: now,
    updateTime: now,
  };
  return { ...defaults, ...given } as Item;
};
