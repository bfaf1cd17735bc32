import type { HttpAnswer, Progress } from './httpTypes';

export interface DownloadRequest {
  url: string;
  headers?: Record<string, string>;
  /** Target file. It is created or replaced only when the download is complete. */
  path: string;
  /**
   * iPhones continue the download while the client is in the background, and wait for a network as long as necessary.
   * Do not use it for files that the user is waiting for.
   */
  inBackground?: boolean;
  onBegin?: (begin: { id: number; contentLength: number }) => void;
  /** Called for each further percent. `total` is 0 while it is unknown. */
  onProgress?: Progress;
}

export interface DownloadResult {
  status: number;
  bytesWritten: number;
}

export interface Download {
  id: number;
  /** Rejects with `TransferFailed` for every unsuccessful status. */
  done: Promise<DownloadResult>;
}

export interface UploadRequest {
  url: string;
  method?: 'POST' | 'PUT' | 'PATCH';
  headers?: Record<string, string>;
  /** One of the client's files by its path, or a `Blob` from the browser. */
  file: { path: string; name: string; type?: string } | { file: Blob; name: string; type?: string };
  /** If set, the file is sent as the part "file" of a form. Otherwise it is the whole body. */
  fields?: Record<string, string>;
  onProgress?: Progress;
}

export interface Upload {
  /** Rejects with `TransferFailed` for every unsuccessful status. */
  done: Promise<HttpAnswer>;
  cancel(): void;
}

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
