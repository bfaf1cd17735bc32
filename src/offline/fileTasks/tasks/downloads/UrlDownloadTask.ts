import { exists } from '#/platform/storage/files';
import type { OuterOptions } from '#/transport/request';
import { OfflineFileDownloader } from '../../../OfflineFileDownloader';
import { type DownloadData, DownloadTask, noAddress } from './DownloadTask';

interface DocumentFileData extends DownloadData {
  filename: string;
  folder: string;
  /** Method, headers and body of the request. */
  options?: OuterOptions;
}

/** Downloads a file into the user's own documents, where other apps can find it. */
export class UrlDownloadTask extends DownloadTask<DocumentFileData> {
  protected async run(): Promise<void> {
    const { url, filename, folder, noCache, options = {} } = this.extData;
    this.checkParam('filename', filename);
    this.checkParam('folder', folder);
    if (!url) throw noAddress();
    const path = this.place.store.documentFilePath(folder, filename);
    if (noCache || !(await exists(path))) {
      await OfflineFileDownloader.fetchPost(url, options, path, path, this.taskCallbackData);
    }
    await this.saveRecord();
  }
}
