import { compareDay } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { onChange } from '#/platform/network';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { LocalDataCacheProject, mayWorkOffline } from '../../mode';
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

/** Once per project. What was broken off goes on with the next visit, or when the network is back. */
const downloadBasicData = async (): Promise<void> => {
  if (getProjectData('hasDownLoadBasicData', false)) return;
  const queue = await loadBasicDataQuene();
  if (!queue.isPresent) return;
  const note = (_ok: boolean, end?: string) => {
    const isWhole = queue.loadTaskItems(finished).length === queue.taskItems.length;
    if (end && isWhole && queue.isPresent) setProjectData('hasDownLoadBasicData', true);
  };
  for (const state of [failed, taskPending]) await queue.startAllTask(state, note);
};

const downloadInBackground = () => void downloadBasicData().catch((error) => logError('offline basic data', error));

let isWatching = false;

/** Sees to it that a project can go offline. Returns at once; the downloads go on by themselves. */
export const initData = (offline = !reachesServer()): void => {
  checkTodos(offline).catch((error) => logError('offline to-dos', error));
  downloadInBackground();
  if (isWatching) return;
  isWatching = true;
  onChange((state) => {
    if (state.isInternetReachable && storage.isLogin() && mayWorkOffline() && !worksOffline()) downloadInBackground();
  });
};
