/*
 * Downloads by `fetch` into the browser's private files, and uploads from them or from files the
 * user supplies. `toFile` checks status and type as soon as the head of the response is there, and
 * only then passes the bytes on to the file piece by piece.
 */
import { type DownloadTask, downloads, refusePage } from './internal/downloads';
import { openByFetch } from './internal/httpFetch';
import { isSuccess } from './internal/httpTypes';
import { readBlob, replaceFile } from './internal/storage/privateFiles';
import type { DownloadResult, Upload, UploadRequest } from './internal/transferTypes';
import { sendFile } from './internal/uploads';

export {
  type Download,
  type DownloadRequest,
  type DownloadResult,
  TransferFailed,
  type Upload,
  type UploadRequest,
} from './internal/transferTypes';

const toFile = async ({ url, headers, path, signal, onProgress }: DownloadTask): Promise<DownloadResult> => {
  const { head, total, read, stop } = await openByFetch({ url, headers, signal, onProgress });
  if (!isSuccess(head.status)) {
    // The body is not read in this case, so the request is ended here.
    stop();
    return { status: head.status, bytesWritten: 0 };
  }
  // Has to come before `replaceFile`, so that a refused page does not touch the file at `path`.
  refusePage({ url, path }, head.headers['content-type'], stop);
  onProgress(0, total);
  let bytesWritten = 0;
  await replaceFile(path, async (file) => {
    bytesWritten = await read((bytes) => file.write(bytes));
  });
  return { status: head.status, bytesWritten };
};

export const { download, stopDownload } = downloads(toFile);

export const upload = (request: UploadRequest): Upload =>
  sendFile(request, async (source) => ('file' in source ? source.file : readBlob(source.path)));
