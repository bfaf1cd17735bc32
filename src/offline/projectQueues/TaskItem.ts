import { randomKey } from './randomKey';
import { type TaskItemState, TaskItemStates } from './states';

/** What every item of a queue has. All members are plain data, stored as they are. */
export interface TaskItem {
  id: string;
  taskName: string;
  /** What the item produces or stands for. */
  dataKey: string;
  taskItemState: TaskItemState;
  ctime: number;
  /** Last change on this device. */
  mtime: number;
  /** Last change on the server. */
  updateTime: number;
  /** Takes the place of an item whose data has changed on the server. */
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
