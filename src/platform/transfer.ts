/*
 * Downloads to files on the phone and uploads from them. `toFile` carries out a single download,
 * and `downloads` builds `download` and `stopDownload` on it. The data go to a temporary file
 * first and are moved to the wanted path only after status and type were checked, so a failed
 * download does not replace a file there.
 */
import { createDownloadResumable, deleteAsync, FileSystemSessionType } from 'expo-file-system/legacy';
import { type DownloadTask, downloads, refusePage } from './internal/downloads';
import { isSuccess } from './internal/httpTypes';
import { fileUri } from './internal/storage/devicePaths';
import type { DownloadResult, Upload, UploadRequest } from './internal/transferTypes';
import { sendFile } from './internal/uploads';
import { folders, mkdir, moveFile, stat } from './storage/files';

export {
  type DownloadResult,
  TransferFailed,
  type Upload,
  type UploadRequest,
} from './internal/transferTypes';

let lastFile = 0;

/** Only iPhones report the type separately. Servers write the header's name in different cases. */
const typeIn = (headers: Record<string, string>) =>
  Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1];

const toFile = async (task: DownloadTask): Promise<DownloadResult> => {
  const { url, headers, path, inBackground, signal, onProgress } = task;
  // Counted before the first `await`, so downloads that run at the same time get different files,
  // such as "download-1" and "download-2".
  lastFile += 1;
  const unfinished = `${folders.temp}/download-${lastFile}`;
  await mkdir(folders.temp);
  const sessionType = inBackground ? FileSystemSessionType.BACKGROUND : FileSystemSessionType.FOREGROUND;
  // A negative expected size, such as -1, is reported as 0.
  const job = createDownloadResumable(url, fileUri(unfinished), { headers, sessionType }, (progress) =>
    onProgress(progress.totalBytesWritten, Math.max(progress.totalBytesExpectedToWrite, 0)),
  );
  signal.addEventListener('abort', () => {
    job.cancelAsync().catch((error) => console.warn('A download did not stop', error));
  });
  try {
    const answer = await job.downloadAsync();
    // A job that ends without an answer counts as status 0.
    const { status = 0, headers: answered = {} } = answer ?? {};
    // The signal is checked too, because the client may stop the download when the answer has
    // already arrived.
    if (!isSuccess(status) || signal.aborted) return { status, bytesWritten: 0 };
    // Has to come before the move: if it throws, only the temporary file is lost.
    refusePage(task, typeIn(answered));
    const { size } = await stat(unfinished);
    // The system reports no progress for small files.
    onProgress(size, size);
    await moveFile(unfinished, path);
    return { status, bytesWritten: size };
  } finally {
    // Runs after success, early return and failure alike. After a successful move the file is gone
    // already, which `idempotent` allows.
    await deleteAsync(fileUri(unfinished), { idempotent: true });
  }
};

export const { download, stopDownload } = downloads(toFile);

/** On phones, a form part with a `uri` uploads that file from disk. */
export const upload = (request: UploadRequest): Upload =>
  sendFile(request, async ({ name, type = 'application/octet-stream', ...source }) =>
    'file' in source ? source.file : ({ uri: fileUri(source.path), name, type } as unknown as Blob),
  );
