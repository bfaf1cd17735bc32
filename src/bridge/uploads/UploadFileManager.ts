import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { emit } from '#/platform/events';
import { asyncUploadFile, type UploadedFileInfo, type UploadSourceFile } from '#/transport/uploads';
import { getThumbnailUrl } from './thumbnails';
import { acquireUploadSlot } from './uploadSlot';

type StoredRecord = Partial<UploadedFileInfo>;

export interface ManagedUploadFile extends Omit<UploadSourceFile, 'length'> {
  length: number | string;
  /** The result of the upload. The file is stored if this has an `objectId`. */
  fileData?: StoredRecord & { fileData?: unknown };
  /** A copy of `randomKey`. */
  key?: string;
  /** Distinguishes several lists of files on one page. */
  groupId?: Id;
  source?: string;
  uploading?: boolean;
  /** The page has cancelled the upload. */
  cancel?: boolean;
  percent?: number;
  error?: Error;
  thumbUrl?: string;
  type?: string;
}

/** The record of a file, as a page receives it. */
export type UploadFileData = Record<string, unknown>;

interface Named {
  randomKey?: string;
}

const withThumbnails = ['visionCamera', 'gallery', 'appGallery', 'combineFiles'];

let lastKey = 20241030;
const newKey = () => {
  lastKey += 1;
  return `k_ufm_${lastKey}_${Date.now()}`;
};

const isStored = ({ fileData }: ManagedUploadFile) => Boolean(fileData?.objectId);

const extensionOf = ({ extension, file, name }: ManagedUploadFile) =>
  extension ?? (file && name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : undefined);

/** The files that one web page has picked, with the state of their uploads. It ends with the page. */
export class UploadFileManager {
  files: ManagedUploadFile[] = [];
  /** The latest upload of each file, so that a file that was stopped and restarted is not uploaded twice. */
  private readonly uploads = new Map<ManagedUploadFile, symbol>();

  /** `onEnd` is called for each file that was stored or has failed. Its record shows which. */
  constructor(private readonly onEnd?: (file: ManagedUploadFile) => void) {}

  async addFiles(files: readonly ManagedUploadFile[] = [], groupId?: Id, source?: string): Promise<UploadFileData[]> {
    const added = files.filter(Boolean);
    for (const file of added) {
      file.randomKey ||= newKey();
      if (file.fileData) delete file.fileData.fileData;
      const percent = isStored(file) ? 100 : 0;
      const path = file.path?.replace(/^file:\/\//, '');
      const state = { key: file.randomKey, groupId, source, uploading: false, cancel: false, percent };
      Object.assign(file, state, { length: Number(file.length), path });
      this.files.push(file);
    }
    if (source && withThumbnails.includes(source)) await Promise.all(added.map(addThumbnail));
    return this.covertToFilesData(added);
  }

  /** Adds the files that are not in the list yet. */
  async addFilesExcludeSameKey(files: readonly ManagedUploadFile[], groupId?: Id): Promise<void> {
    const fresh = files.filter((file) => !this.findFile(file));
    await this.addFiles(fresh, groupId ?? fresh.at(-1)?.groupId, 'combineFiles');
  }

  findFile({ randomKey }: Named): ManagedUploadFile | undefined {
    return this.files.find((file) => file.randomKey === randomKey);
  }

  getFilesByFiles(files: readonly (Named | 'all')[]): ManagedUploadFile[] {
    if (files[0] === 'all') return [...this.files];
    return files.flatMap((file) => (file === 'all' ? [] : (this.findFile(file) ?? [])));
  }

  removeFile(file: Named): UploadFileData[] {
    this.stopUpload(file);
    this.files = this.files.filter(({ randomKey }) => randomKey !== file.randomKey);
    return this.covertToFilesData(this.files);
  }

  /** "all" removes every file of the group, or of all groups. */
  removeFiles(keys: readonly string[], groupId?: Id): UploadFileData[] {
    const isMeant = ({ randomKey = '', groupId: group }: ManagedUploadFile) =>
      keys[0] === 'all' ? groupId === undefined || group === groupId : keys.includes(randomKey);
    for (const file of this.files.filter(isMeant)) this.removeFile(file);
    return this.covertToFilesData(this.files);
  }

  /**
   * Uploads one file and notes the result in its record. A file that is stopped or removed while it waits is not
   * uploaded.
   */
  async uploadOneFile(file: ManagedUploadFile): Promise<ManagedUploadFile> {
    const own = Symbol();
    this.uploads.set(file, own);
    const isLast = () => this.uploads.get(file) === own;
    const isWanted = () => isLast() && !file.cancel && this.files.includes(file);
    const release = await acquireUploadSlot();
    try {
      if (!isWanted()) return file;
      const taskCallback = () => ({ checkCanceled: () => !isWanted() });
      // Upload a copy, so that the page's record keeps its own name and length.
      file.fileData = await asyncUploadFile({ ...file, length: Number(file.length), taskCallback });
      file.error = undefined;
    } catch (error) {
      // The upload was cancelled, so this is no failure to report.
      if (!isWanted()) return file;
      file.error = error instanceof Error ? error : new Error(String(error));
    } finally {
      if (isLast()) file.uploading = false;
      release();
    }
    this.onEnd?.(file);
    return file;
  }

  /** Uploads all files that are not stored yet. `onEnd` is called when all uploads have ended, successful or not. */
  startUpload(onEnd?: (files: UploadFileData[]) => void): UploadFileData[] {
    const files = this.files.filter((file) => !isStored(file) && !file.uploading);
    for (const file of files) Object.assign(file, { uploading: true, cancel: false, error: undefined });
    void Promise.all(files.map((file) => this.uploadOneFile(file))).then(() =>
      onEnd?.(this.covertToFilesData(this.files)),
    );
    return this.covertToFilesData(this.files);
  }

  /** Stops one upload, or all. The next start uploads these files again. */
  stopUpload(file?: Named): UploadFileData[] {
    const stopped = file ? [this.findFile(file)] : this.files;
    for (const one of stopped) {
      if (!one) throw new Error('file not found');
      const { uploading } = one;
      Object.assign(one, { cancel: true, uploading: false });
      if (uploading) emit('uploadProcessCancel', one.randomKey ?? '');
    }
    return this.covertToFilesData(this.files);
  }

  isUploading(file?: Named): boolean {
    return file ? Boolean(this.findFile(file)?.uploading) : this.files.some(({ uploading }) => uploading);
  }

  isUploaded(file?: Named): boolean {
    const known = file && this.findFile(file);
    return known ? isStored(known) : Boolean(file);
  }

  onProgress(key: string, written: number, total: number): UploadFileData | null {
    const file = this.findFile({ randomKey: key });
    if (file) file.percent = total ? Math.floor((100 * written) / total) : 0;
    return this.covertToFileData(file, true);
  }

  /** The record for the page. `short` is the version for progress events. */
  covertToFileData(file: ManagedUploadFile | undefined, short = false): UploadFileData | null {
    if (!file) return null;
    const { length, type, percent, key, lastModified, randomKey, name, groupId, cancel, uploading } = file;
    const stored = isStored(file);
    const extension = extensionOf(file);
    const common = { length, extension, type, percent: stored ? 100 : percent, key, lastModified, randomKey };
    if (short) return { ...common, name, groupId, cancel };
    const { fileData: _nested, ...fileData } = file.fileData ?? {};
    return {
      ...common,
      fileData: stored ? { ...fileData, percent: 100, uploading: false } : {},
      error: file.error?.message,
      uploading: !stored && uploading,
      path: file.path ?? '',
      url: file.file ? file.url : null,
      thumbUrl: file.thumbUrl ?? file.url,
      name,
      groupId,
      cancel: !stored && cancel,
    };
  }

  covertToFilesData(files: readonly ManagedUploadFile[], short = false): UploadFileData[] {
    return files.flatMap((file): UploadFileData[] => [this.covertToFileData(file, short) ?? []].flat());
  }
}

/** A file without a thumbnail can still be uploaded. */
async function addThumbnail(file: ManagedUploadFile): Promise<void> {
  if (!file.path || file.thumbUrl) return;
  try {
    file.thumbUrl = (await getThumbnailUrl(file.path, file.digest ?? file.md5)).url;
  } catch (error) {
    logError(t('获取缩略图失败'), error);
  }
}
