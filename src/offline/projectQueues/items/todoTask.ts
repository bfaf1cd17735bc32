import type { Id } from '#/core/ids';
import type { QueryValues } from '#/transport/query';
import { isUndecided } from '#/transport/RequestError';
import { checkAnswer } from '#/transport/receipt';
import { getData, postData } from '#/transport/rest';
import { covertUrl } from '#/transport/restPlaceholders';
import { OfflineFileData, OfflineTaskData } from '../../dataFolders';
import { LocalDataFileLoader, recordAnswers } from '../../storedReplies';
import { isWithheld, serverRequests } from '../serverRequests';
import { type TaskItemState, TaskItemStates } from '../states';
import type { TaskItem } from '../TaskItem';
import { type Attachment, downloadAttachment } from './attachments';

/** A to-do that the server offers for offline work. */
export interface TodoRecord {
  id: Id;
  /** The kind of its record, such as "quality". */
  dataType?: string;
  name?: string;
  title?: string;
  icon?: string;
  content?: string;
  /** Opens the record, like the link of a notification. */
  link?: string;
  actions?: unknown[];
  moduleCode?: string;
  formId?: Id;
  /** The state of the record: its code, or how it is displayed. */
  qcState?: string | { qcState?: string; title?: string; color?: string };
  updateTime?: number;
  /** Requests whose replies the page of the record needs. Their placeholders name members of this to-do. */
  detailConfig?: {
    urls?: string[];
    /** Requests for lists of files, one for each of the `params`. */
    files?: { url: string; params?: { param: QueryValues; body?: unknown }[] }[];
  } | null;
}

export interface TodoTask extends TaskItem, Omit<TodoRecord, 'id' | 'updateTime'> {
  projectId: Id;
  /** The server's id of the to-do. */
  taskId: Id;
  /** The state of the form that was written for the to-do. */
  state?: TaskItemState;
  /** The server no longer has the record, or the user may not read it. */
  isGone?: boolean;
  /** The server has not answered the last attempt. The download continues when the network is back. */
  isUnanswered?: boolean;
  /** The client downloads the record by itself. The server must not note that the user has opened it. */
  isUnopened?: boolean;
}

const detailsOf = (task: TodoTask): string[] =>
  (task.detailConfig?.urls ?? []).map((url) => covertUrl(url, task as unknown as QueryValues));

export const isTodoStored = async (task: TodoTask, owner: string): Promise<boolean> => {
  const details = OfflineTaskData(owner);
  return (await Promise.all(detailsOf(task).map((path) => details.has(path)))).every(Boolean);
};

/** Downloads all data that the record behind a to-do shows. */
export const downloadTodo = async (task: TodoTask, owner: string): Promise<void> => {
  Object.assign(task, { isGone: undefined, isUnanswered: undefined });
  try {
    await download(task, owner);
  } catch (error) {
    Object.assign(task, { isGone: isWithheld(error), isUnanswered: isUndecided(error) });
    throw error;
  }
  // If the user downloads it again, that brings the whole record.
  task.isUnopened = undefined;
};

const download = async (task: TodoTask, owner: string): Promise<void> => {
  const { files = [] } = task.detailConfig ?? {};
  const { ask } = serverRequests({ kind: 'read' });

  const details = OfflineTaskData(owner);
  const downloadDetail = async (path: string) => {
    const reply =
      (await recordAnswers.unopened?.(path, task)) ??
      (await ask((options) => getData(path, {}, { ...options, asSent: true })));
    checkAnswer(reply.data, JSON.stringify(reply.data));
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
