import type { Id } from '#/core/ids';
import type { QueryValues } from '#/transport/query';
import { getData, postData } from '#/transport/rest';
import { covertUrl } from '#/transport/restPlaceholders';
import { LocalDataFileLoader, recordAnswers } from '../../answers';
import { OfflineFileData, OfflineTaskData } from '../../fileStore';
import { isRefused, serverRequests } from '../serverRequests';
import { type TaskItemState, TaskItemStates } from '../states';
import type { TaskItem } from '../TaskItem';
import { type Attachment, downloadAttachment } from './attachments';

/** A to-do that the server offers for work without a network. */
export interface TodoRecord {
  id: Id;
  /** What kind of record it asks for, such as "quality". */
  dataType?: string;
  name?: string;
  title?: string;
  icon?: string;
  content?: string;
  /** Opens the record, as a notification's link does. */
  link?: string;
  actions?: unknown[];
  moduleCode?: string;
  formId?: Id;
  /** The record's state: its code, or how it is called. */
  qcState?: string | { qcState?: string; title?: string; color?: string };
  updateTime?: number;
  /** Requests whose replies the record needs; their placeholders name members of this to-do. */
  detailConfig?: {
    urls?: string[];
    /** Lists of files: one request for each of the `params`. */
    files?: { url: string; params?: { param: QueryValues; body?: unknown }[] }[];
  } | null;
}

export interface TodoTask extends TaskItem, Omit<TodoRecord, 'id' | 'updateTime'> {
  projectId: Id;
  /** The server's id of the to-do. */
  taskId: Id;
  /** What has become of the form that was written for it. */
  state?: TaskItemState;
  /** The server has its record no longer, or not for its user. */
  isGone?: boolean;
  /** Its user has not asked for the record itself: nobody shall read that he has opened it. */
  isUnopened?: boolean;
}

const detailsOf = (task: TodoTask): string[] =>
  (task.detailConfig?.urls ?? []).map((url) => covertUrl(url, task as unknown as QueryValues));

export const isTodoHere = async (task: TodoTask, owner: string): Promise<boolean> => {
  const details = OfflineTaskData(owner);
  return (await Promise.all(detailsOf(task).map((path) => details.has(path)))).every(Boolean);
};

/** Downloads all that the record behind a to-do shows. */
export const downloadTodo = async (task: TodoTask, owner: string): Promise<void> => {
  task.isGone = undefined;
  try {
    await download(task, owner);
  } catch (error) {
    task.isGone = isRefused(error);
    throw error;
  }
};

const download = async (task: TodoTask, owner: string): Promise<void> => {
  const { files = [] } = task.detailConfig ?? {};
  const { ask } = serverRequests({ asks: true });

  const details = OfflineTaskData(owner);
  const downloadDetail = async (path: string) => {
    const reply =
      (await recordAnswers.unopened?.(path, task)) ??
      (await ask((options) => getData(path, {}, { ...options, asSent: true })));
    await LocalDataFileLoader.keep(details, path, reply);
  };
  const askForFiles = async (path: string, body: unknown): Promise<Attachment[]> => {
    const { data } = await ask<Record<string, Attachment[] | null> | null>((options) =>
      body ? postData(path, body, {}, options) : getData(path, {}, options),
    );
    return Object.values(data ?? {}).flatMap((list) => list ?? []);
  };
  const [lists] = await Promise.all([
    Promise.all(
      files.flatMap(({ url, params = [] }) =>
        params.map(({ param, body }) => askForFiles(covertUrl(url, param), body)),
      ),
    ),
    Promise.all(detailsOf(task).map(downloadDetail)),
  ]);

  const store = OfflineFileData(owner);
  await Promise.all(lists.flat().map((one) => downloadAttachment(one, store, ask)));
  task.state ??= TaskItemStates.syncPending;
};
