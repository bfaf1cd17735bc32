import type { HttpAnswer, Progress } from './httpTypes';

export interface DownloadRequest {
  url: string;
  headers?: Record<string, string>;
  /** Target file; it appears, or changes, only when the whole download is there. */
  path: string;
  /**
   * iPhones go on with it while the client is out of sight, and wait for a network however long that takes. Not for what
   * somebody looks at until it is there.
   */
  inBackground?: boolean;
  onBegin?: (begin: { id: number; contentLength: number }) => void;
  /** Called when a further percent has arrived; `total` is 0 while it is unknown. */
  onProgress?: Progress;
}

export interface DownloadResult {
  status: number;
  bytesWritten: number;
}

export interface Download {
  id: number;
  /** Rejects with `TransferFailed` for every status but success. */
  done: Promise<DownloadResult>;
}

export interface UploadRequest {
  url: string;
  method?: 'POST' | 'PUT' | 'PATCH';
  headers?: Record<string, string>;
  /** A file of the client by its path, or one that the browser handed out. */
  file: { path: string; name: string; type?: string } | { file: Blob; name: string; type?: string };
  /** With them the file goes as one part of a form, under "file"; without, it is the whole body. */
  fields?: Record<string, string>;
  onProgress?: Progress;
}

export interface Upload {
  /** Rejects with `TransferFailed` for every status but success. */
  done: Promise<HttpAnswer>;
  cancel(): void;
}

/** The server refused the transfer. */
export class TransferFailed extends Error {
  name = 'TransferFailed';

  constructor(
    message: string,
    readonly status: number,
    readonly answer?: HttpAnswer,
  ) {
    super(message);
  }
}
