/** States with the same code are equal. Pages show the name of the state that an item has. */
export interface TaskItemState {
  code: string;
  stateCode: string;
  name: string;
}

const state = (code: string, name: string): TaskItemState => ({ code, stateCode: code, name });

export const TaskItemStates = {
  /** Selects the items in every state. */
  all: state('all', '全部'),
  pending: state('pending', '未下载'),
  taskPending: state('pending', '未下载'),
  /** A form that waits to be sent. */
  formPending: state('formPending', '待同步'),
  waiting: state('waiting', '等待中'),
  running: state('running', '进行中'),
  stoped: state('stoped', '已停止'),
  paused: state('paused', '已暂停'),
  finished: state('finished', '已下载'),
  failed: state('failed', '失败'),
  /** The state of the form that was written for a to-do: none yet, queued, sent, refused. */
  syncPending: state('pending', '待处理'),
  syncWaiting: state('syncWaiting', '待同步'),
  synchronized: state('finished', '已同步'),
  syncFailed: state('failed', '同步失败'),

  isEqual: (a?: TaskItemState | null, b?: TaskItemState | null): boolean => Boolean(a && b && a.code === b.code),
};

/** Whether an item runs or waits to run. */
export const isWaitingOrRunning = ({ taskItemState }: { taskItemState: TaskItemState }): boolean =>
  [TaskItemStates.running, TaskItemStates.waiting].some((one) => TaskItemStates.isEqual(taskItemState, one));

export const isSent = (form: { taskItemState: TaskItemState }): boolean =>
  TaskItemStates.isEqual(form.taskItemState, TaskItemStates.finished);
