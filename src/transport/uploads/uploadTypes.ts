import type { Id } from '#/core/ids';

/** Callbacks for one transfer, which can also cancel it. */
export interface TransferCallbacks {
  onStart?: (job?: unknown) => void;
  onProgress?: (done: number, total: number, job?: unknown, detail?: unknown) => void;
  onFinish?: () => void;
  /** If it returns true, the failure counts as an empty result. */
  onError?: (error: unknown) => boolean | undefined;
  checkCanceled?: (job?: unknown) => boolean;
}

/** A file from the camera or a picker. */
export interface UploadSourceFile {
  name: string;
  length: number;
  md5?: string;
  /** Local path without a scheme. */
  path?: string;
  /** The browser's own file, which is sent instead of `path`. */
  file?: Blob;
  url?: string;
  thumbnailPath?: string;
  taskCallback?: () => TransferCallbacks;
  /** The version that this file replaces. */
  preObjectId?: string;
  /** Identifies the transfer in the progress and error events. */
  randomKey?: string;
  /** Set if the file is already uploaded. It is not sent again. */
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
  /** Position in the caller's list, starting at 0. */
  index: number;
  lastModified: number;
  length: number;
  name: string;
  objectId: string;
  uploadTime: number;
  position?: unknown;
  randomKey?: string;
}

/** The result for a file that could not be uploaded. */
export type FailedUpload = UploadSourceFile & { index: number; error: string };

export type UploadResult = UploadedFileInfo | FailedUpload;

/** The record that forms send for each attached file. */
export interface AttachmentRecord {
  objectId: string;
  name: string;
  extension: string;
  length: number;
  digest: string;
  /** The record to which the files belong. */
  targetId: Id;
  targetType: string;
  uploadId: string;
  uploadTime: number;
}
