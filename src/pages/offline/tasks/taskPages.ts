/*
 * Describes four offline pages as data: how to load the queue, which tabs divide its items, which
 * view draws an item, and what a cell or a whole tab can do. `OfflineTaskPage` calls `load` and
 * filters the queue with each tab's `shows`. These filters test the task's state, so starting,
 * finishing or failing moves an item between tabs without further code. The drawing page builds
 * its tabs from those of the basic data, so a change there can affect both.
 */
import {
  loadBasicDataQuene,
  loadTodosForPage,
  type TaskItem,
  type TaskItemState,
  TaskItemStates,
  TaskManager,
  type TaskQueue,
} from '#/offline/projectQueues';
import { sendForms } from '#/offline/waitingForms/sendForms';
import { type BulkAction, clearing, starting } from './bulkActions';
import {
  askToRemove,
  type CellActions,
  formActions,
  online,
  retryActions,
  start,
  todoActions,
  updateActions,
  usualActions,
} from './cellActions';

export interface TaskTab {
  name: string;
  /** Identifies the tab among those of all pages. */
  moduleKey: string;
  shows: (item: TaskItem) => boolean;
  /** Name of the registered view that shows an item. */
  cell: string;
  /**
   * Called at each report, so that `online` can decide by the mode of that moment. With only one
   * argument, `online` gives no actions in offline mode, and the cell's reports are ignored.
   */
  cellActions: () => CellActions;
  actions?: BulkAction[];
}

export interface TaskPageSettings {
  title: string;
  load: () => Promise<TaskQueue>;
  tabs: TaskTab[];
}

const { taskPending, formPending, stoped, paused, finished, failed, synchronized, syncFailed } = TaskItemStates;

/**
 * Compares codes and not objects, so a copied state object still matches.
 */
const isIn =
  (...states: TaskItemState[]) =>
  ({ taskItemState }: TaskItem) =>
    states.some(({ stateCode }) => stateCode === taskItemState.stateCode);
/**
 * The complement of the two other tabs of a page. An item that is running, waiting or paused stays
 * in the first tab, and each item belongs to exactly one of the three.
 */
const isOpen = (item: TaskItem) => !isIn(finished, failed)(item);

/** The pages treat all queues alike, so hide the type of their items. */
const anyQueue = (load: () => Promise<unknown>) => load as () => Promise<TaskQueue>;

/**
 * Deletes just what the tab shows. `runBulkAction` loads the queue again even if the deletion
 * fails.
 */
const reset: BulkAction = { title: '重置数据', run: clearing, reloads: true };
/** For the first tab. It resets all items, because downloaded ones appear there again. */
const resetAll: BulkAction = { ...reset, run: (queue) => clearing(queue, queue.taskItems) };

const basicData: TaskPageSettings = {
  title: '基础数据',
  load: anyQueue(loadBasicDataQuene),
  tabs: [
    {
      name: '待离线',
      moduleKey: 'PendingTaskListView',
      shows: isOpen,
      cell: 'PendingTaskListCellView',
      cellActions: online({ onMore: start }),
      actions: [{ title: '全部下载', isMain: true, run: starting(taskPending, stoped) }, resetAll],
    },
    {
      name: '已成功',
      moduleKey: 'FinishedTaskListView',
      shows: isIn(finished),
      cell: 'FinishedTaskListCellView',
      cellActions: online(updateActions),
      actions: [{ title: '全部更新', run: starting(finished) }, reset],
    },
    {
      name: '已失败',
      moduleKey: 'ErrorTaskListView',
      shows: isIn(failed),
      cell: 'ErrorTaskListCellView',
      cellActions: online(retryActions),
      actions: [{ title: '全部重试', isMain: true, run: starting(failed) }, reset],
    },
  ],
};

/**
 * Unlike the basic data, finished and failed to-dos can also be deleted in offline mode, because
 * those two actions are marked `offline`. To-dos with an unsent form are spared by `clearing`, so
 * a tab need not be empty afterwards.
 */
const todoData: TaskPageSettings = {
  title: '我的待办数据',
  load: anyQueue(loadTodosForPage),
  tabs: [
    {
      name: '待离线',
      moduleKey: 'TaskPendingTaskListView',
      shows: isOpen,
      cell: 'PendingTaskListCellView',
      cellActions: online(todoActions.waiting),
      actions: [{ title: '全部下载', isMain: true, run: starting(taskPending, stoped) }, resetAll],
    },
    {
      name: '已离线',
      moduleKey: 'TaskFinishedTaskListView',
      shows: isIn(finished),
      cell: 'MyOfflineTaskListCellView',
      cellActions: online(todoActions.done),
      actions: [
        { title: '全部更新', run: starting(finished) },
        { title: '全部删除', run: clearing, reloads: true, offline: true },
      ],
    },
    {
      name: '离线失败',
      moduleKey: 'TaskErrorTaskListView',
      shows: isIn(failed),
      cell: 'ErrorTaskListCellView',
      cellActions: online(todoActions.failed),
      actions: [
        { title: '全部重试', isMain: true, run: starting(failed) },
        { title: '清空日志', run: clearing, reloads: true, offline: true },
      ],
    },
  ],
};

/** The queue of the basic data, as it is. Opening the page adds no items to it. */
const drawingData: TaskPageSettings = {
  title: '图纸数据',
  load: anyQueue(TaskManager.basicDataTaskQueue),
  tabs: basicData.tabs.map((tab, index) => ({
    ...tab,
    shows: index === 0 ? isIn(taskPending, paused, stoped) : tab.shows,
    // Does not depend on the mode: a tap on the state starts the item and a long press asks to
    // remove it, online or offline.
    cellActions: () => usualActions,
    actions: undefined,
  })),
};

/**
 * Because it has a question, `runBulkAction` asks first and adds the loss warning. If the deletion
 * takes in two unsent forms that have a body, the warning counts 2.
 */
const removeAll: BulkAction = {
  title: '全部删除',
  question: '确认全部删除么？',
  run: clearing,
  offline: true,
};

const formData: TaskPageSettings = {
  title: '待同步单据',
  load: anyQueue(TaskManager.formDataTaskQueue),
  tabs: [
    {
      name: '待同步',
      moduleKey: 'FormDataPendingTaskListView',
      // Excludes the states of the two other tabs, so a form stays here while it is being sent.
      shows: (item) => !isIn(synchronized, syncFailed)(item),
      cell: 'TaskListCellView',
      cellActions: formActions.waiting,
      actions: [{ title: '全部同步', isMain: true, run: () => sendForms(formPending) }, removeAll],
    },
    {
      name: '已同步',
      moduleKey: 'FormDataFinishedTaskListView',
      shows: isIn(synchronized),
      cell: 'TaskListCellView',
      // Has no `itemClick`, so a tap on a synchronized form does nothing. Without `online` around
      // it, removal works in both modes.
      cellActions: () => ({ itemLongClick: askToRemove }),
      actions: [{ title: '清空记录', question: '确认清空记录么？', run: clearing, offline: true }],
    },
    {
      name: '已失败',
      moduleKey: 'FormDataErrorTaskListView',
      shows: isIn(syncFailed),
      cell: 'TaskListCellView',
      cellActions: formActions.failed,
      actions: [{ title: '全部重试', isMain: true, run: () => sendForms(syncFailed), offline: true }, removeAll],
    },
  ],
};

export const taskPages = { basicData, todoData, drawingData, formData };
