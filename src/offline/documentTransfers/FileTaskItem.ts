import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';

export const TASK_ITEM_STATUS = {
  unknown: -1,
  pending: 0,
  uploading: 1,
  waiting: 2,
  pause: 3,
  stoped: 4,
  finished: 5,
  failed: 6,
  downloading: 10,
} as const;

export type TransferState = (typeof TASK_ITEM_STATUS)[keyof typeof TASK_ITEM_STATUS];

const texts: Record<number, string> = {
  [TASK_ITEM_STATUS.pending]: '下载',
  [TASK_ITEM_STATUS.uploading]: '上传中',
  [TASK_ITEM_STATUS.downloading]: '下载中',
  [TASK_ITEM_STATUS.waiting]: '等待中',
  [TASK_ITEM_STATUS.pause]: '已暂停',
  [TASK_ITEM_STATUS.stoped]: '已停止',
  [TASK_ITEM_STATUS.finished]: '完成',
  [TASK_ITEM_STATUS.failed]: '失败',
};

export const toShowStatus = (state: number): string => t(texts[state] ?? '未知');

/** A file on its way into the document store, or out of it. All members are plain data, stored as they are. */
export interface FileTaskItem {
  /** Names the transfer in the list, in events and towards the server. */
  randomKey: string;
  type: 'upload' | 'download';
  taskState: TransferState;
  name: string;
  /** Bytes. */
  size: number;
  /** Bytes done. */
  progress: number;
  updateTime: number;
  containerId: Id;
  projectId?: Id | null;
  baseUrl?: string;
  /** The module that the file belongs to. */
  moduleCode?: string;
  /** The file, once it has an id. */
  fileId?: Id;
  versionIndex?: number;
  /** Where an upload goes, and the name under which the list shows that place. */
  parentId?: Id;
  folderName: string;
  /** What others have put there under its name by the time it arrives stays: the user has not asked to replace it. */
  keepsOthers?: boolean;
  /** A copy of the file to upload is on the device. */
  hasSource?: boolean;
  /** Of a finished download. */
  localPath?: string;
  /** Transfers that the user has asked for with the same press; he is asked once about paying for them. */
  choice: string;
  /** Waits until there is Wi-Fi. */
  wifiOnly?: boolean;
  /** Why it failed. */
  error?: string;
  /** No answer came, though there was a network: the next one may lead to the server. */
  isUnheard?: boolean;
}

const { uploading, downloading, waiting } = TASK_ITEM_STATUS;

export const isRunning = ({ taskState }: FileTaskItem): boolean => taskState === uploading || taskState === downloading;
export const isWaiting = ({ taskState }: FileTaskItem): boolean => taskState === waiting;
export const isFinished = ({ taskState }: FileTaskItem): boolean => taskState === TASK_ITEM_STATUS.finished;
