import { compareDay } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { Toast } from '#/widgets/overlay/Toast';
import { isBasicDataCleared, LocalDataCacheProject, mayWorkOffline, setBasicDataCleared } from '../../mode';
import { TaskItemStates } from '../states';
import { TaskManager } from '../TaskManager';
import { loadBasicDataQuene } from './basicData';
import { loadTaskDataQuene } from './todos';

const { getProjectData, setProjectData } = LocalDataCacheProject;
const { finished, failed, taskPending } = TaskItemStates;

/** Once a day: tells the user that to-dos wait for their download. Who has begun to work reads it with his next visit. */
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
 * Brings what is not on the device, also if it was there before: a browser may have thrown it away. What was broken off goes
 * on with the next visit, or when the network is back.
 */
const downloadBasicData = async (): Promise<void> => {
  if (!mayWorkOffline() || worksOffline()) return;
  const earlier = await TaskManager.basicDataTaskQueue();
  // Whoever has gone on to another project meanwhile has its data looked after there.
  if (!earlier.isPresent) return;
  if (isBasicDataCleared()) {
    if (!earlier.loadTaskItems(finished).length) return;
    setBasicDataCleared(false);
  }
  const queue = await loadBasicDataQuene();
  if (queue.isPresent) for (const state of [failed, taskPending]) await queue.startAllTask(state);
};

const background = keepTrying('offline basic data', downloadBasicData);

/** Sees to it that a project can go offline. Returns at once; the downloads go on by themselves. */
export const initData = (offline = !reachesServer()): void => {
  checkTodos(offline).catch((error) => logError('offline to-dos', error));
  background.begin().catch((error) => logError('offline basic data', error));
};
