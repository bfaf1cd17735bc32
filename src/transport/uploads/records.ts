import type { Id } from '#/core/ids';

/** Listens to one transfer and may end it. */
export interface TransferCallbacks {
  onStart?: (job?: unknown) => void;
  onProgress?: (done: number, total: number, job?: unknown, detail?: unknown) => void;
  onFinish?: () => void;
  /** True turns the failure into an empty result. */
  onError?: (error: unknown) => boolean | undefined;
  checkCanceled?: (job?: unknown) => boolean;
}

/** A file as the capture and picker pages hand it out. */
export interface UploadSourceFile {
  name: string;
  length: number;
  md5?: string;
  /** Local path without scheme. */
  path?: string;
  /** The browser's own file; sent in place of `path`. */
  file?: Blob;
  url?: string;
  thumbnailPath?: string;
  taskCallback?: () => TransferCallbacks;
  /** The version that this file replaces. */
  preObjectId?: string;
  /** Names this transfer in the progress and error events. */
  randomKey?: string;
  /** Set when the file is stored already; it is not sent again. */
  objectId?: string;
  position?: unknown;
  extension?: string;
  digest?: string;
  lastModified?: number;
  uploadTime?: number;
}

export interface UploadedFileInfo {
  digest: string;
  extension: string;
  /** Place in the caller's list, from 0. */
  index: number;
  lastModified: number;
  length: number;
  name: string;
  objectId: string;
  uploadTime: number;
  position?: unknown;
  randomKey?: string;
}

/** What stands in the result for a file that could not be stored. */
export type FailedUpload = UploadSourceFile & { index: number; error: string };

export type UploadResult = UploadedFileInfo | FailedUpload;

/** What forms send for each attached file. */
export interface AttachmentRecord {
  objectId: string;
  name: string;
  extension: string;
  length: number;
  digest: string;
  /** The record that the files belong to. */
  targetId: Id;
  targetType: string;
  uploadId: string;
  uploadTime: number;
}
