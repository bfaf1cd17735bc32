import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import {
  createFixPointInspection,
  type FixPointDetail,
  getFixPointInspectionDetail,
  type PointRecord,
} from '#/services/fixedPoints/api';
import { localIdsIn } from '#/transport/localIds';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { isUndecided } from '#/transport/RequestError';
import { RequestError, serverMessage } from '#/transport/request';
import { showFailure } from '#/transport/showFailure';
import { type UploadSourceFile, uploadAll } from '#/transport/uploads';
import { targetOf } from '#/transport/uploads/storedRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { userFolder } from '../dataFolders';
import { projectQueues, storeLocalFiles } from '../projectQueues';
import { serverRequests } from '../projectQueues/serverRequests';
import { tasksChanged } from './changes';
import { FixPointOfflineStore, type Submission, type WaitingVisit } from './FixPointOfflineStore';
import { hasRecordOfOthers } from './otherRecord';

type Requests = ReturnType<typeof serverRequests>;

/** Uploads the files of a record one by one. Each uploaded file is noted at once and never uploaded again. */
async function storeFiles(store: FixPointOfflineStore, visit: WaitingVisit, submission: Submission, server: Requests) {
  const { files = [], videos = [] } = submission.props;
  for (const file of [...files, ...videos] as UploadSourceFile[]) {
    if (file.objectId) continue;
    server.checkOwner();
    await uploadAll([file]);
    // A full device cannot note it, but only sending makes room.
    await store.saveProgress(visit, submission).catch((error) => logError('photo of a visit', error));
  }
  const recordsOf = async (list: PointRecord['files'] = []) =>
    (await uploadAll(list as UploadSourceFile[])).map((file, index) => ({ ...file, ...targetOf(list[index]) }));
  const record = { ...submission.props, files: await recordsOf(files), videos: await recordsOf(videos) };
  const text = JSON.stringify(record);
  if (!localIdsIn(text).length) return record;
  // If the network was lost while the form stored its files, they are still on the device. Another project may be open
  // by now.
  const queues = projectQueues(userFolder(submission.projectId));
  await queues.loadForms();
  return JSON.parse(await storeLocalFiles(text, queues.fileDataTask)) as PointRecord;
}

/** Replies about the login or the connection, not about the record. */
const passing = [401, 408, 429];

/** The server's reason against a record. Empty if it has not decided about the record, or only a proxy has answered. */
const refusalOf = (error: unknown): string => {
  const status = (error instanceof RequestError && error.response?.status) || 0;
  return passing.includes(status) ? '' : serverMessage(error, '');
};

const hasFilesOf = (task: FixPointDetail, props: PointRecord): boolean =>
  !!props.files?.length &&
  props.files.every(({ objectId }) => task.files?.some((file) => !!objectId && file.objectId === objectId));

const loadTask = ({ projectId, inspectionId }: Submission, server: Requests) =>
  server.ask((options) => getFixPointInspectionDetail({ projectId, inspectionId }, options)).then(({ data }) => data);

/** Sends one record. A refused one stays, and the reason is returned. */
async function send(store: FixPointOfflineStore, visit: WaitingVisit, server: Requests): Promise<string> {
  const submission = await store.loadSubmission(visit);
  if (!submission) {
    const problem = t('本机记录无法读取');
    await store.markRefused(visit, problem);
    return problem;
  }
  const { projectId, inspectionId, submitKey } = submission;
  const props = await storeFiles(store, visit, submission, server);
  if (submission.opened) {
    const task = await loadTask(submission, server);
    if (!task.committed && hasRecordOfOthers(task, [submission.opened, props], await store.sentTexts(inspectionId))) {
      const problem = t('该任务的记录已被他人修改，请核对后重新提交');
      await store.markRefused(visit, problem, task);
      return problem;
    }
  }
  await store.noteSent({ inspectionId, props });
  try {
    await server.ask((options) => createFixPointInspection({ projectId, inspectionId, props }, submitKey, options));
  } catch (error) {
    const problem = refusalOf(error);
    if (!problem) throw error;
    logError('a refused visit', error);
    const task = await loadTask(submission, server).catch(() => undefined);
    // An earlier try may have arrived although its reply was lost.
    if (!task?.committed || !hasFilesOf(task, props)) {
      await store.markRefused(visit, problem, task);
      return problem;
    }
  }
  await store.markStored({ inspectionId, props }, visit.revision);
  return '';
}

/**
 * The revisions of visits that got no reply although there was a network. There is no event when the server answers
 * again.
 */
const unanswered = new Set<string>();

/**
 * Sends everything that the user has recorded offline, in all projects. What cannot be sent goes on waiting, and the
 * user is told the reason once.
 */
async function sendAll(): Promise<void> {
  if (!reachesServer()) return;
  const server = serverRequests();
  const stores = await FixPointOfflineStore.openAll();
  const tried = new Set<string>();
  const nextVisits = async () => {
    const lists = stores.map(async (store) => (await store.getAsyncFixPointList()).map((visit) => ({ store, visit })));
    return (await Promise.all(lists)).flat().filter(({ visit }) => !tried.has(visit.revision));
  };
  let waiting = await nextVisits();
  if (!waiting.length) return;
  const isAgain = waiting.some(({ visit }) => unanswered.has(visit.revision));
  const isNews = waiting.some(({ visit }) => !visit.problem && !unanswered.has(visit.revision));
  if (isNews) Toast.info(t('开始同步定点巡视数据到服务器，请稍等！'));
  const problems: string[] = [];
  for (; waiting[0]; waiting = await nextVisits()) {
    const { store, visit } = waiting[0];
    tried.add(visit.revision);
    const isKnown = unanswered.delete(visit.revision);
    let problem: string;
    try {
      problem = await send(store, visit, server);
    } catch (error) {
      logError('a visit that waits to be sent', error);
      problem = visit.problem || (error instanceof RequestError && error.message) || t('提交失败');
      if (isUndecided(error)) {
        unanswered.add(visit.revision);
        if (isKnown) problem = '';
      }
    }
    server.checkOwner();
    if (problem && problem !== visit.problem) problems.push(`${visit.name} ${problem}`);
  }
  tasksChanged();
  const isLeft = [...tried].some((revision) => unanswered.has(revision));
  if (isLeft) background.later();
  if (problems.length) showFailure(`${t('定点巡视离线数据同步失败：')}${problems.join('；')}`);
  else if ((isNews || isAgain) && !isLeft) Toast.info(t('定点巡视离线数据同步完成！'));
}

/** The current runs, by user. The records of another user have a run of their own. */
const runs = new Map<string, Promise<void>>();

export const asyncFixPoint = (): Promise<void> => {
  const user = String(storage.getMemberId());
  const run = runs.get(user) ?? sendAll().finally(() => runs.delete(user));
  runs.set(user, run);
  return run;
};

const background = keepTrying('visits that wait to be sent', asyncFixPoint);

/** Sends the waiting visits now, and whenever the network returns or the user ends the offline state. */
export const keepSendingFixPoints = background.begin;
