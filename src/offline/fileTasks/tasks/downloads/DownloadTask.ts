import { isOwnServer } from '#/core/hosts';
import { t } from '#/core/i18n';
import { inOrder } from '#/platform/inOrder';
import { OfflineFileDownloader } from '../../../OfflineFileDownloader';
import { withoutSecrets } from '../../database/secretFields';
import { countFiles } from '../../store/fileFacts';
import type { ShareLevel } from '../../store/OfflineFileStore';
import { checkAddress } from '../../store/openPath';
import { OfflineFileTask } from '../OfflineFileTask';

export interface DownloadData extends Record<string, unknown> {
  url?: string;
  /** The extension of the stored file. An unpacked archive becomes a folder without one. */
  extension?: string;
  /** Downloads the file even if it exists. */
  noCache?: boolean;
  needUnzip?: boolean;
  /** If a single folder contains everything else in the archive, that folder is left out. */
  needRemoveSubFolder?: boolean;
  shareLevel?: ShareLevel;
  digest?: string;
  length?: number;
  createTime?: number;
}

export const noAddress = () => new Error(t('文件下载地址未获取到'));

/** If there are two tasks for one file, the second one finds the result of the first. */
const targets = inOrder();

/** Downloads a file into the store. An existing file stays until the new one is complete. */
export class DownloadTask<Data extends DownloadData = DownloadData> extends OfflineFileTask<Data> {
  override check(): void {
    const { url, needUnzip, shareLevel } = this.extData;
    if (url) checkAddress(url);
    if (!needUnzip) return;
    // An unpacked page may call the client, so it has to come from the own server.
    if (url && !isOwnServer(url)) throw new Error(t('地址无效'));
    // This is the place of the client's own web modules.
    if (this.state.fileSource === 'h5' && Number(shareLevel) === 2) throw new Error(t('文件路径无效'));
  }

  protected run(): Promise<void> {
    const { fileSource, userKey } = this.state;
    const { extension, noCache, shareLevel, needUnzip } = this.extData;
    const file = { fileSource, userKey, shareLevel, extension: needUnzip ? '' : extension };
    const { store } = this.place;
    return targets(store.downloadFilePath(file), async () => {
      const path = (noCache ? null : await store.find(file)) ?? (await this.fetch());
      await this.saveRecord(needUnzip ? { filesCount: await countFiles(path) } : {});
    });
  }

  protected async getDownloadUrl(): Promise<string | undefined> {
    return this.extData.url;
  }

  /** Adds the file of this task to the stored files. */
  protected async saveRecord(counted: { filesCount?: number } = {}): Promise<void> {
    const { moduleCode, fileSource, userKey, name } = this.state;
    const { extension, digest, length, createTime } = this.extData;
    await this.place.database.saveFile({
      userKey,
      fileSource,
      moduleCode,
      name,
      extension,
      digest,
      length: this.state.length || length,
      extData: JSON.stringify({ ...withoutSecrets(this.extData), ...counted }),
      ctime: createTime,
      mtime: Date.now(),
    });
  }

  private async fetch(): Promise<string> {
    const { store } = this.place;
    const { fileSource, userKey } = this.state;
    const { extension, shareLevel, needUnzip, needRemoveSubFolder } = this.extData;
    const url = await this.getDownloadUrl();
    if (!url) throw noAddress();
    const file = { fileSource, userKey, shareLevel, extension: needUnzip ? extension || 'zip' : extension };
    const path = store.downloadFilePath(file);
    // The user is waiting for a task without a row, so it does not run in the background.
    const way = this.state.needSaveTask === false ? 'fetch' : 'fetchInBackground';
    await OfflineFileDownloader[way](url, path, path, this.taskCallbackData);
    if (!needUnzip) return path;
    try {
      return await store.unzipFile(path, file, needRemoveSubFolder);
    } finally {
      await store.deleteFile(file);
    }
  }
}
