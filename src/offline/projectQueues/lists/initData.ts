import { compareDay } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { reachesServer } from '#/services/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { LocalDataCacheProject } from '../../mode';
import { TaskItemStates } from '../states';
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

/** Once per project. What a change of project has broken off goes on with the next visit. */
const downloadBasicData = async (): Promise<void> => {
  if (getProjectData('hasDownLoadBasicData', false)) return;
  const queue = await loadBasicDataQuene();
  if (!queue.isPresent) return;
  await queue.startAllTask(taskPending, (_ok, end) => {
    if (end && queue.isPresent) setProjectData('hasDownLoadBasicData', true);
  });
};

/** Sees to it that a project can go offline. Returns at once; the downloads go on by themselves. */
export const initData = (offline = !reachesServer()): void => {
  checkTodos(offline).catch((error) => logError('offline to-dos', error));
  downloadBasicData().catch((error) => logError('offline basic data', error));
};
