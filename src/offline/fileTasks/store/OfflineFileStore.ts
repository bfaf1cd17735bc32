import { storage } from '#/core/session';
import { exists, type FileEntry, folders, readDir, unlink } from '#/platform/storage/files';
import { hasFolder, removeFolder, unzip } from '#/platform/storage/zip';
import { rootPath, userFolder } from '../../dataFolders';
import { copyInto } from '../../safeFiles';
import { isFileSource } from './fileSources';

/** Who can use a file: its user in this project, its user in all projects, or all users of the device. */
export type ShareLevel = 0 | 1 | 2;

/** Identifies a stored file. Without an extension, it is the folder of an unpacked archive. */
export interface FileKey {
  fileSource?: string | null;
  userKey?: string | null;
  extension?: string | null;
  shareLevel?: ShareLevel;
}

export const sharedFolder = `${rootPath}/CommonStoreData`;

/** Files that web modules download for themselves. They are kept only while the client runs. */
export const fetchedFolder = `${rootPath}/webModules`;

/** The name of this folder inside that of a user and project. */
export const projectFolder = 'offlineFiles';

/** Other apps can read this folder. It contains files that were downloaded for the user, not for the client. */
export const documentFolder = `${folders.external}/_quarinData`;

const remove = async (path: string): Promise<void> => {
  if (await exists(path)) await unlink(path);
};

/**
 * The files of one user and project, and those that the user shares with other projects or with all users of the
 * device. Keys and names come from web pages and the server, so a key is always a single file name, and no name leads
 * out of its folder.
 */
export class OfflineFileStore {
  static readonly rootPath = rootPath;

  readonly userPath = userFolder();
  readonly projectPath = `${this.userPath}/${projectFolder}`;
  private readonly folders = [
    this.projectPath,
    `${sharedFolder}/${storage.getUserId()}`,
    `${sharedFolder}/UserCommonStoreData`,
  ] as const;

  static getFileName({ fileSource, userKey, extension }: FileKey): string {
    const source = fileSource && isFileSource(fileSource) ? fileSource : 'unknow';
    const name = `${source}_${userKey ?? ''}${extension ? `.${extension}` : ''}`;
    return name.replaceAll('/', '／');
  }

  /** The path of a file, whether or not it exists. */
  downloadFilePath(file: FileKey): string {
    return `${this.folders[file.shareLevel ?? 0]}/${OfflineFileStore.getFileName(file)}`;
  }

  /** The path of a file that exists and is complete, otherwise null. */
  async find(file: FileKey): Promise<string | null> {
    const path = this.downloadFilePath(file);
    return (await (file.extension ? exists(path) : hasFolder(path))) ? path : null;
  }

  /** Searches the project first, then the shared folders. */
  async findAnywhere(file: FileKey): Promise<string | null> {
    for (const shareLevel of [0, 1, 2] as const) {
      const path = await this.find({ ...file, shareLevel });
      if (path) return path;
    }
    return null;
  }

  /** Like `findAnywhere`. A missing file gets a path in the folder of all users. */
  async filePath(file: FileKey): Promise<string> {
    return (await this.findAnywhere(file)) ?? this.downloadFilePath({ ...file, shareLevel: 2 });
  }

  documentFilePath(folder: string, name: string): string {
    return `${documentFolder}/${folder.replace(/^\//, '')}/${name.replace('/', '')}`;
  }

  /** All files from this source that are shared in this way. */
  async filesFrom(fileSource: string, shareLevel: ShareLevel): Promise<FileEntry[]> {
    const folder = this.folders[shareLevel];
    const files = (await exists(folder)) ? await readDir(folder) : [];
    return files.filter(({ name }) => name.startsWith(`${fileSource}_`));
  }

  /** Copies a file into the store, and replaces the one with this key. */
  async saveFile(source: string, file: FileKey): Promise<string> {
    const path = this.downloadFilePath(file);
    if (source !== path) await copyInto(source, path);
    return path;
  }

  /** Unpacks an archive into the folder of its key. The folder keeps its old content until everything is unpacked. */
  async unzipFile(archive: string, file: FileKey, liftSingleFolder = false): Promise<string> {
    const folder = this.downloadFilePath({ ...file, extension: null });
    await unzip(archive, folder, { liftSingleFolder });
    return folder;
  }

  async deleteFile(file: FileKey): Promise<void> {
    const path = this.downloadFilePath(file);
    await (file.extension ? remove : removeFolder)(path);
  }

  /** Deletes all files of the project, or the one with this name. */
  clearFolder(name?: string): Promise<void> {
    return remove(name ? `${this.projectPath}/${name}` : this.projectPath);
  }
}
