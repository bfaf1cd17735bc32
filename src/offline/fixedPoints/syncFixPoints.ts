import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { emit } from '#/platform/events';
import { onChange } from '#/platform/network';
import {
  createFixPointInspection,
  type FixPointTask,
  getFixPointInspectionDetail,
  getFixPointInspectionList,
  type PointRecord,
} from '#/services/api/fixedPoints';
import { isConnected } from '#/services/network/connectivity';
import { RequestError, serverMessage } from '#/services/request';
import { tellFailure } from '#/services/tellFailure';
import { type UploadSourceFile, uploadAll } from '#/services/uploads';
import { Toast } from '#/widgets/Toast';
import { FixPointOfflineStore, type Submission } from './FixPointOfflineStore';

const notifyUpdate = () => {
  emit('UPDATE_STATE_ALL');
  emit('UPDATE_STATE_EDIT');
  emit('UPDATE_STATE_OVERDUE');
  emit('UPDATE_STATE_OVER');
  emit('UPDATE_STATE_DETAIL');
  emit('MY_TO_DO_LIST');
  emit('TASK_APPROVAL_LIST_MAIN');
};

const send = async ({ submitKey, props, ...place }: Submission) => {
  const store = async (files: PointRecord['files'] = []) =>
    files.length ? ((await uploadAll(files as UploadSourceFile[])) as PointRecord['files']) : [];
  const record = { ...props, files: await store(props.files), videos: await store(props.videos) };
  await createFixPointInspection({ ...place, props: record }, submitKey);
};

/** Somebody else has made the visit meanwhile, or it is owed no more: no later try would change that. */
const isOver = (error: unknown): boolean =>
  error instanceof RequestError && [404, 409].includes(error.response?.status ?? 0);

/** Sends what was recorded without a network. What cannot be sent goes on waiting, and the user hears why. */
async function sendAll(projectId: Id): Promise<void> {
  const store = await FixPointOfflineStore.open(projectId);
  const waiting = await store.getAsyncFixPointList();
  if (!waiting.length) return;
  Toast.info(t('开始同步定点巡视数据到服务器，请稍等！'));
  let problem = '';
  for (const submission of waiting) {
    try {
      await send(submission);
      await store.deleteFixPointInfoById(submission.inspectionId);
    } catch (error) {
      logError('a visit that waits to be sent', error);
      if (isOver(error)) await store.deleteFixPointInfoById(submission.inspectionId);
      problem ||= serverMessage(error, error instanceof RequestError ? error.message : t('提交失败'));
    }
  }
  notifyUpdate();
  if (problem) tellFailure(`${t('定点巡视离线数据同步失败：')}${problem}`);
  else Toast.info(t('定点巡视离线数据同步完成！'));
}

let sending: Promise<void> | undefined;

export const asyncFixPoint = (projectId: Id = storage.loadProject()): Promise<void> => {
  sending ??= sendAll(projectId).finally(() => {
    sending = undefined;
  });
  return sending;
};

let isWatching = false;

/** Sends what waits now, and whenever the network comes back. */
export async function keepSendingFixPoints(): Promise<void> {
  if (!isWatching) {
    isWatching = true;
    onChange((state) => {
      if (!state.isConnected || !state.isInternetReachable || !storage.isLogin()) return;
      asyncFixPoint().catch((error) => logError('visits that wait to be sent', error));
    });
  }
  if (isConnected()) await asyncFixPoint();
}

const openTasks = async (projectId: Id): Promise<FixPointTask[]> => {
  const [open, late] = await Promise.all(
    ['0', '2'].map((state) => getFixPointInspectionList({ projectId, state: [state] })),
  );
  return [...(open?.data ?? []), ...(late?.data ?? []).filter((task) => !task.committed)];
};

/** Brings the project's open tasks to the device; of those that have not changed only the list entry. */
export async function downloadList(projectId: Id = storage.loadProject()): Promise<void> {
  const store = await FixPointOfflineStore.open(projectId);
  const tasks = await openTasks(projectId);
  const downloaded = [];
  for (const task of tasks) {
    const detail = store.isCurrent(task)
      ? undefined
      : (await getFixPointInspectionDetail({ projectId, inspectionId: task.id }))?.data;
    downloaded.push({ task, detail });
  }
  await store.replace(downloaded);
}
