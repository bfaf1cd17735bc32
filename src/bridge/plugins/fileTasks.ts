import { t } from '#/core/i18n';
import { allowPath, fetchedFolder, OfflineManager2 } from '#/offline/fileTasks';
import { fetchNativeFile } from '#/transport/webRequests';
import { type Action, keyed, type PageData, type Plugin, plain, silent } from '../action';
import { requestFromPage } from '../fromPage';
import type { PageView } from '../PageView';
import { Refusal } from '../refusal';
import { errorRecord, parsed } from '../script';
import { type PageRequest, requestAnswer, sendPageRequest } from './requests';

type Engine = typeof OfflineManager2;

interface TaskData extends PageData {
  moduleCode?: string;
  // biome-ignore lint/suspicious/noExplicitAny: the file store checks the requests of pages itself
  req?: any;
}

/** An operation of the file store. The page gets its `data`, or `nothing` if there is none. */
const stored = (run: (engine: Engine, data: TaskData) => Promise<{ data?: unknown }>, nothing: object = {}): Action =>
  keyed<TaskData>(async (data) => (await run(OfflineManager2, data)).data ?? nothing);

/** The same for operations that need `req`. Without it, some would apply to all files of the user. */
const storedBy = (run: (engine: Engine, req: never) => Promise<{ data?: unknown }>, nothing?: object): Action =>
  stored((engine, { req }) => {
    if (!req) throw new Refusal(t('参数错误'));
    return run(engine, req as never);
  }, nothing);

/** Passes the events of the file tasks on to the page. Each kind goes to one function. */
const listener = (kind: string) =>
  silent<{ topic?: string }>(({ callbackName, topic = 'taskStateUpdate' }, view) => {
    const push = (event: unknown) => {
      const data = event instanceof Error ? errorRecord(event) : typeof event === 'string' ? parsed(event) : event;
      view.call(callbackName, data, { callbackName, topic });
    };
    view.addListener(topic, push, kind);
  });

const STATE = 'task state';
const PROCESSING = 'task processing';

/** The members of a task that a page may set. How it runs and its progress are the client's to decide. */
const taskFromPage = (task: Record<string, unknown> = {}) => {
  const { id, taskType, name, logicalUserKey, moduleCode, fileSource, userKey, extension, extData } = task;
  const given = typeof extData === 'string' ? parsed(extData) : extData;
  const { options, ...others } = Object(given);
  const details = given && { ...others, ...(options && { options: requestFromPage(options) }) };
  const names = { id, taskType, name, logicalUserKey, moduleCode, fileSource, userKey, extension, extData: details };
  return Object.fromEntries(Object.entries(names).filter(([, value]) => value !== undefined));
};

let lastFile = 0;

/** Downloads a reply into a file that the page can load from the local server. */
const fetchAsFile = async (data: PageData & { req?: PageRequest }, view: PageView): Promise<string> => {
  lastFile += 1;
  const path = `${fetchedFolder}/temp_${lastFile}_${Date.now()}`;
  await sendPageRequest(data, view, (url, options, server) => fetchNativeFile(url, options, server, path));
  allowPath(path);
  return OfflineManager2.localUrlToWebUrl(path);
};

/** The files and transfers that the device stores for a module, also without a network. */
export const fileTasks: Plugin = {
  registerTaskListener: listener(STATE),
  removeTaskListener: silent((_data, view) => void view.stop(STATE)),
  registerTaskProcessingListener: listener(PROCESSING),
  removeTaskProcessingListener: silent((_data, view) => void view.stop(PROCESSING)),
  queryTasks: stored((engine, { req }) => engine.queryTasks(req), []),
  queryFiles: stored((engine, { req }) => engine.queryFiles(req)),
  queryFile: storedBy((engine, req) => engine.queryFile(req)),
  addTask: stored((engine, { taskData, run = true }) =>
    engine.addTask(taskFromPage(taskData as Record<string, unknown>), run === true),
  ),
  deleteTasks: storedBy((engine, req) => engine.deleteTasks(req), []),
  deleteFiles: storedBy((engine, req) => engine.deleteFiles(req), []),
  removeFiles: stored(async (engine, { reqs = [] }) => ({ data: await engine.removeFiles(reqs as never) })),
  unlinkFile: storedBy(async (engine, req) => {
    await engine.unlinkFile(req);
    return { data: [] };
  }),
  taskSummary: stored((engine, { moduleCode }) => engine.taskSummary({ moduleCode })),
  fileSummary: stored((engine, { moduleCode }) => engine.fileSummary({ moduleCode })),
  startAllTask: stored((engine, { moduleCode }) => engine.startAllTask(moduleCode)),
  stopAllTask: stored((engine, { moduleCode }) => engine.stopAllTask(moduleCode)),
  queryServerInfo: plain(async () => (await OfflineManager2.queryServerInfo()).data),
  fetchNativeAsFile: requestAnswer<{ req?: PageRequest }>(fetchAsFile),
};
