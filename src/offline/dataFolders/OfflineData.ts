import { md5 } from '#/platform/crypto';
import { exists, hash, readDir, readFile, stat, unlink, writeFile } from '#/platform/storage/files';
import { otherWindows } from '#/platform/window/otherWindows';
import { type OfflineDataType, OfflineDataTypes } from './dataTypes';
import { userFolder } from './folders';

export interface FileDigest {
  extension: string;
  length: number;
  digest: string;
  /** Systems do not report the time of creation, so this is the time of the last change. */
  ctime: number;
  mtime: number;
}

interface Entry {
  name: string;
  data: unknown;
}

/** What was extracted from entries, by folder and name. */
const extracts = new Map<string, Promise<unknown>>();
const windows = otherWindows('offlineData');

/** Forgets what was extracted from an entry, or from all entries in a folder. */
const forget = (place: string): void => {
  for (const known of extracts.keys()) if (known.startsWith(place)) extracts.delete(known);
};
if (windows) windows.onmessage = ({ data }) => forget(data);

/**
 * Stores JSON values by name, one file for each. They belong to the user and project that are current when the store is
 * created, or to those of the given folder. The store keeps writing there, even after the user has opened another
 * project.
 */
export class OfflineData {
  readonly folder: string;

  constructor(
    readonly dataType: OfflineDataType = OfflineDataTypes.defaultData,
    owner = userFolder(),
  ) {
    this.folder = `${owner}/${dataType.code}`;
  }

  /** The file of an entry. Other files that belong to the entry are beside it and have the same name. */
  makePath(name: string): string {
    return `${this.folder}/${md5(name)}.json`;
  }

  saveData(name: string, value: unknown): Promise<void> {
    const entry: Entry = { name, data: value };
    return this.change(() => writeFile(this.makePath(name), JSON.stringify(entry)), name);
  }

  /** Everything that changes entries runs in this, so that no window uses what it has extracted from them before. */
  private async change(work: () => Promise<void>, name = ''): Promise<void> {
    const place = `${this.folder}/${name}`;
    try {
      await work();
    } finally {
      forget(place);
      windows?.postMessage(place);
    }
  }

  /**
   * If an entry exists but cannot be read, this fails. Otherwise it would be taken for an empty one and overwritten.
   */
  async loadData<T>(name: string, defaultValue: T): Promise<T> {
    const path = this.makePath(name);
    if (!(await exists(path))) return defaultValue;
    const entry: Entry = JSON.parse(await readFile(path));
    return entry.data as T;
  }

  /**
   * What `read` finds in an entry. It stays in memory until the entry changes, for lists that need something from many
   * entries.
   */
  extract<T>(name: string, read: (data: unknown) => T): Promise<T> {
    const place = `${this.folder}/${name}`;
    const known = extracts.get(place) as Promise<T> | undefined;
    if (known) return known;
    const found = this.loadData<unknown>(name, undefined).then(read);
    extracts.set(place, found);
    found.catch(() => extracts.delete(place));
    return found;
  }

  has(name: string): Promise<boolean> {
    return exists(this.makePath(name));
  }

  /** When the entry was written. */
  async timeOf(name: string): Promise<number> {
    return (await stat(this.makePath(name))).mtime;
  }

  removeData(name: string): Promise<void> {
    const path = this.makePath(name);
    return this.change(async () => {
      if (await exists(path)) await unlink(path);
    }, name);
  }

  /** Removes all entries except these, including the files beside them. */
  keepOnly(names: string[]): Promise<void> {
    return this.change(async () => {
      if (!(await exists(this.folder))) return;
      const stems = new Set(names.map(md5));
      for (const file of await readDir(this.folder)) {
        if (!stems.has(file.name.split('.')[0] ?? '')) await unlink(file.path);
      }
    });
  }

  /** The records of a stored list whose `field` has this value. */
  async loadSubData<T extends object, F>(
    name: string,
    value: unknown,
    field: keyof T | null,
    fallback: F,
  ): Promise<T[] | F> {
    if (!value || !field) return fallback;
    const list = await this.loadData<T[]>(name, []);
    return list.filter((record) => record[field] === value);
  }

  async digestInfo(path: string, name: string): Promise<FileDigest> {
    const { size, mtime } = await stat(path);
    return {
      extension: name.slice(name.lastIndexOf('.') + 1),
      length: size,
      digest: await hash(path),
      ctime: mtime,
      mtime,
    };
  }

  /** The size on disk in bytes. */
  async cacheSize(): Promise<number> {
    if (!(await exists(this.folder))) return 0;
    return (await readDir(this.folder)).reduce((total, { size }) => total + size, 0);
  }

  clearCache(): Promise<void> {
    return this.change(async () => {
      if (await exists(this.folder)) await unlink(this.folder);
    });
  }
}

export const OfflineBasicData = (owner?: string) => new OfflineData(OfflineDataTypes.basicData, owner);
export const OfflineModelData = (owner?: string) => new OfflineData(OfflineDataTypes.modelData, owner);
export const OfflineFileData = (owner?: string) => new OfflineData(OfflineDataTypes.fileData, owner);
export const OfflineBillData = (owner?: string) => new OfflineData(OfflineDataTypes.billData, owner);
export const OfflineTaskData = (owner?: string) => new OfflineData(OfflineDataTypes.taskData, owner);
export const OfflineFormData = (owner?: string) => new OfflineData(OfflineDataTypes.formData, owner);
export const LocalData = (owner?: string) => new OfflineData(OfflineDataTypes.localData, owner);
