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

/** An upload to the document store, or a download from it. All fields are plain data and are stored unchanged. */
export interface FileTaskItem {
  /** Identifies the transfer in the list, in events and for the server. */
  randomKey: string;
  type: 'upload' | 'download';
  taskState: TransferState;
  name: string;
  /** In bytes. */
  size: number;
  /** The number of transferred bytes. */
  progress: number;
  updateTime: number;
  containerId: Id;
  /** The version to which the file belongs, if it was chosen in another one. */
  workspaceId?: Id;
  projectId?: Id | null;
  baseUrl?: string;
  /** The module that the file belongs to. */
  moduleCode?: string;
  /** The id of the file, once it has one. */
  fileId?: Id;
  versionIndex?: number;
  /** The target folder of an upload, and the name that the list shows for it. */
  parentId?: Id;
  folderName: string;
  /** If others have stored a file of this name meanwhile, both are kept: the user has not asked to replace it. */
  keepsOthers?: boolean;
  /** Whether the device has a copy of the file to upload. */
  hasSource?: boolean;
  /** The path of a finished download. */
  localPath?: string;
  /** The same for all transfers that the user has started together. They share one question about mobile data. */
  choice: string;
  /** Waits until there is Wi-Fi. */
  wifiOnly?: boolean;
  /** Why it failed. */
  error?: string;
  /** There was no reply, although there was a network. The next network may reach the server. */
  isUnheard?: boolean;
}

const { uploading, downloading, waiting } = TASK_ITEM_STATUS;

export const isRunning = ({ taskState }: FileTaskItem): boolean => taskState === uploading || taskState === downloading;
export const isWaiting = ({ taskState }: FileTaskItem): boolean => taskState === waiting;
export const isFinished = ({ taskState }: FileTaskItem): boolean => taskState === TASK_ITEM_STATUS.finished;
