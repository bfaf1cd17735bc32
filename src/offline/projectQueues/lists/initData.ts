import { compareDay } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { Toast } from '#/widgets/overlay/Toast';
import { isBasicDataCleared, LocalDataCacheProject, mayWorkOffline, setBasicDataCleared } from '../../projectState';
import { TaskItemStates } from '../states';
import { TaskManager } from '../TaskManager';
import { loadBasicDataQuene } from './basicData';
import { loadTaskDataQuene } from './todos';

const { getProjectData, setProjectData } = LocalDataCacheProject;
const { finished, failed, taskPending } = TaskItemStates;

/**
 * Informs the user once a day that to-dos wait for their download. If the user has left the home page, this happens on
 * the next visit.
 */
const checkTodos = async (offline: boolean): Promise<void> => {
  const last = getProjectData('lastTaskTip', 0);
  if (last && compareDay(last, Date.now()) < 1) return;
  const { taskItems, isPresent } = await loadTaskDataQuene(offline);
  if (!isPresent || storage.currentRouteName !== storage.getHomePageName()) return;
  const settled = [finished.stateCode, failed.stateCode];
  if (taskItems.some(({ taskItemState }) => !settled.includes(taskItemState.stateCode)))
    Toast.aside(t('待办数据有更新，请及时更新'), 3);
  setProjectData('lastTaskTip', Date.now());
};

/**
 * Downloads missing basic data, even if it was here before, because a browser may delete it. An interrupted download
 * continues on the next visit, or when the network is back.
 */
const downloadBasicData = async (): Promise<void> => {
  if (!mayWorkOffline() || worksOffline()) return;
  const earlier = await TaskManager.basicDataTaskQueue();
  // If the user has gone to another project meanwhile, the data of that project is checked there.
  if (!earlier.isPresent) return;
  if (isBasicDataCleared()) {
    if (!earlier.loadTaskItems(finished).length) return;
    setBasicDataCleared(false);
  }
  const queue = await loadBasicDataQuene();
  if (queue.isPresent) for (const state of [failed, taskPending]) await queue.startAllTask(state);
};

/** Continues downloads of to-dos that a lost network has interrupted. */
const continueTodos = async (): Promise<void> => {
  if (!reachesServer()) return;
  const queue = await TaskManager.taskDataTaskQueue();
  for (const todo of queue.loadTaskItems(failed)) if (todo.isUnanswered) await queue.startTask(todo);
};

const background = keepTrying('offline data', async () => {
  await Promise.all([continueTodos(), downloadBasicData()]);
});

/** Prepares a project for offline mode. Returns at once, and the downloads continue in the background. */
export const initData = (offline = !reachesServer()): void => {
  checkTodos(offline).catch((error) => logError('offline to-dos', error));
  background.begin().catch((error) => logError('offline data', error));
};
