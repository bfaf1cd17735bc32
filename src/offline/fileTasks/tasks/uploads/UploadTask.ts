import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { exists } from '#/platform/storage/files';
import type { FileRow } from '../../database/rows';
import { digestInfo, extensionOf } from '../../store/fileFacts';
import { appModule } from '../../store/fileSources';
import { documentFolder } from '../../store/OfflineFileStore';
import { openPath } from '../../store/openPath';
import { type FileTaskData, OfflineFileTask, parseExtData, type TaskPlace } from '../OfflineFileTask';

export interface UploadData extends Record<string, unknown> {
  /** The path of a file that is not in the store. */
  url?: string;
  /** With "_quarinData", the path begins in the user's documents. */
  folder?: string;
  extension?: string;
  /** Where the file is searched first. */
  moduleCode?: string;
  fileSource?: string;
  /** Deletes the stored file after the upload. Its entry stays. */
  removeSourceFile?: boolean;
  /** Keeps a copy under the id from the server. */
  needTargetFile?: boolean;
  /** A file that was uploaded before is not uploaded again. */
  useUploadedResult?: boolean;
}

/** A file as the server has stored it. */
export interface UploadResult {
  objectId?: string;
  id?: string;
  createTime?: number;
  extension?: string;
  digest?: string;
  length?: number;
  name?: string;
  /** The id of the entry in the project's album. */
  cloudId?: Id;
  /** The time when the file itself was created. */
  fileTime?: string;
  /** Why the server has not stored the file. */
  message?: string;
}

export interface SourceFile {
  path: string;
  name: string;
  extension: string;
  digest: string;
  length: number;
  ctime: string;
  extData: Record<string, unknown> & { fileData?: UploadResult; preObjectId?: string };
  /** The entry in the store. Missing for a file that was named by its path. */
  row?: FileRow;
}

/** The name with its extension; one without any dot stays as it is. */
export const fullFileName = (name: string, extension?: string): string => {
  const [, ...others] = name.split('.');
  return extension && others.length && others.at(-1) !== extension ? `${name}.${extension}` : name;
};

/** Uploads one file and stores the result. Subclasses know the service. */
export class UploadTask<Data extends UploadData = UploadData> extends OfflineFileTask<Data> {
  constructor(place: TaskPlace, data: FileTaskData, defaults: Partial<Data> = {}) {
    super(place, data, { needTargetFile: true, useUploadedResult: true, ...defaults });
  }

  override check(): void {
    const { url, folder } = this.extData;
    if (!url) return;
    const isWithin = folder === '_quarinData' && !url.startsWith(documentFolder);
    this.extData.url = openPath(isWithin ? `${documentFolder}/${url}` : url);
  }

  protected async run(): Promise<void> {
    const source = await this.findSource();
    const result = this.keptResult(source) ?? (await this.send(source));
    // From here on, an interrupted task continues without another upload.
    await this.saveResult(source, result);
    this.login.checkOwner();
    const completed = await this.complete(result);
    if (completed !== result) await this.saveResult(source, completed);
    if (this.extData.needTargetFile) await this.saveTarget(source, completed);
    const { length = source.length, digest, extension, createTime } = completed;
    this.updateTask({ length, progress: length, digest, extension, ctime: createTime ?? Date.now() });
    if (this.extData.removeSourceFile && source.row) await this.place.store.deleteFile(source.row);
  }

  protected async doUpload(_source: SourceFile): Promise<UploadResult | undefined> {
    throw new Error(t('暂不支持上传！'));
  }

  /** The remaining steps after the file is stored on the server. */
  protected async complete(result: UploadResult): Promise<UploadResult> {
    return result;
  }

  private async send(source: SourceFile): Promise<UploadResult> {
    if (!(await exists(source.path))) throw new Error(t('上传文件失败，未找到物理文件'));
    const result = await this.doUpload(source);
    // Only an id proves that the server has stored the file, and the file on the device may be deleted next.
    if (!result?.objectId && !result?.id) throw new Error(result?.message || t('上传文件失败, 没有返回数据'));
    return { ...result, fileTime: source.ctime };
  }

  private keptResult({ extData: { fileData } }: SourceFile): UploadResult | undefined {
    const isWhole = (fileData?.objectId || fileData?.id) && fileData.length && fileData.digest;
    return this.extData.useUploadedResult && isWhole ? fileData : undefined;
  }

  private async findSource(): Promise<SourceFile> {
    const row = await this.findRow();
    const { url, extension: given } = this.extData;
    const extension = row?.extension || given || extensionOf(url ?? '') || 'png';
    const path = url ?? this.place.store.downloadFilePath({ ...row, extension });
    if (!url && !row) throw new Error(t('上传文件失败，未找到物理文件'));
    const isKnown = row?.digest && Number(row.length);
    const facts = isKnown || !(await exists(path)) ? undefined : await digestInfo(path, row?.digest);
    return {
      path,
      extension,
      name: row?.name || facts?.fname || '',
      digest: facts?.digest ?? row?.digest ?? '',
      length: facts?.length ?? Number(row?.length ?? 0),
      ctime: row?.ctime ?? String(facts?.ctime ?? ''),
      extData: parseExtData(row?.extData),
      row,
    };
  }

  private async findRow(): Promise<FileRow | undefined> {
    const { logicalUserKey: userKey, moduleCode, fileSource } = this.state;
    const first = { moduleCode: this.extData.moduleCode || appModule, fileSource: this.extData.fileSource || 'app' };
    const { database } = this.place;
    const row = await database.queryFile({ userKey, ...first });
    return (
      row ??
      (this.extData.url ? undefined : ((await database.queryFile({ userKey, moduleCode, fileSource })) ?? undefined))
    );
  }

  /** Adds the server's reply to the entry in the store. */
  private async saveResult(source: SourceFile, result: UploadResult): Promise<void> {
    const { objectId, id, createTime, extension, digest, length, name, cloudId } = result;
    const known = { objectId, id, createTime, extension: extension || source.extension, digest, length };
    const fileData = { ...source.extData.fileData, ...known, name: name || source.name, fileTime: source.ctime };
    const { logicalUserKey } = this.state;
    Object.assign(source.extData, { fileData, logicalUserKey }, cloudId && { cloudId });
    // A downloaded file has its address on the server in the same field. It must not replace the path that this task
    // uses.
    Object.assign(this.extData, source.extData, { url: this.extData.url });
    if (source.row) await this.place.database.saveFile({ ...source.row, extData: JSON.stringify(source.extData) });
  }

  private async saveTarget(source: SourceFile, result: UploadResult): Promise<void> {
    const { store, database } = this.place;
    const { moduleCode, fileSource } = this.state;
    const { extension, digest, length, createTime } = result;
    const target = { fileSource, userKey: result.objectId || result.id || '', extension };
    if (!(await store.find(target))) await store.saveFile(source.path, target);
    await database.saveFile({
      ...target,
      moduleCode,
      digest,
      length,
      name: result.name || source.name,
      extData: JSON.stringify(source.extData),
      ctime: createTime,
      mtime: Date.now(),
    });
  }
}
