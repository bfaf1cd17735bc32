import { type Id, sameId } from '#/core/ids';
import type { TableRow } from '#/platform/storage/table';
import { rootPath } from '../dataFolders';
import type { StoredFile } from './OfflineProjectDataStore';

/** The package of one revision of a file. */
export interface PackageRow extends TableRow {
  /** The folder, relative to the root of the offline store. */
  value: string;
  versionId: string;
  fileId: string;
  versionIndex: string;
  /** "true" if the package is complete. Otherwise it is being downloaded or deleted. */
  done: string;
  /** In megabytes. */
  size: string;
  updateTime: string;
  name: string;
}

export interface UpdateState {
  isDownloaded: boolean;
  /** The device has only an older revision. */
  isNeedUpdate: boolean;
  /** The revision on the device, or else the latest one of the file. */
  versionIndex: number;
}

/** Identifies a revision of a file in tables, queues and events. */
export const packageKey = (fileId: Id, versionId: Id, versionIndex: Id = 1): string =>
  `${fileId}_${versionId}_${versionIndex}`;

/** Files that the client adds to the folder of a package. */
export const pictureOf = (folder: string): string => `${folder}/thumbnail.png`;
export const treesOf = (folder: string): string => `${folder}/trees.json`;

const latest = (file: StoredFile): number => file.versionIndex ?? 1;

/** The packages that were complete on the device when this object was created. */
export class Packages {
  private readonly byFile = new Map<string, PackageRow[]>();

  constructor(readonly rows: readonly PackageRow[]) {
    for (const row of rows) {
      const others = this.byFile.get(row.fileId) ?? [];
      others.push(row);
      this.byFile.set(row.fileId, others);
    }
    for (const some of this.byFile.values()) some.sort((a, b) => Number(b.versionIndex) - Number(a.versionIndex));
  }

  /** The packages of a file, the newest first. With `versionId`, only those of that version. */
  ofFile(fileId: Id, versionId?: Id): readonly PackageRow[] {
    const all = this.byFile.get(String(fileId)) ?? [];
    return versionId === undefined ? all : all.filter((row) => sameId(row.versionId, versionId));
  }

  /** The newest package that is not newer than the file itself, or than the given revision. */
  newest(file: StoredFile, versionId: Id, limit: number = latest(file)): PackageRow | undefined {
    return this.ofFile(file.fileId, versionId).find(({ versionIndex }) => Number(versionIndex) <= limit);
  }

  updateOf(file: StoredFile, versionId: Id): UpdateState {
    const found = this.newest(file, versionId);
    const versionIndex = Number(found?.versionIndex ?? latest(file));
    return { isDownloaded: Boolean(found), isNeedUpdate: versionIndex < latest(file), versionIndex };
  }

  hasUpdate = (files: readonly StoredFile[], versionId: Id): boolean =>
    files.some((file) => this.updateOf(file, versionId).isNeedUpdate);

  /** The path of the thumbnail in the newest package. */
  pictureOf(file: StoredFile, versionId: Id): string | undefined {
    const found = this.newest(file, versionId);
    return found && pictureOf(`${rootPath}${found.value}`);
  }

  /** The size of the packages that open for these files, in megabytes. */
  sizeOf = (files: readonly StoredFile[], versionId: Id): number =>
    files.reduce((sum, file) => sum + Number(this.newest(file, versionId)?.size ?? 0), 0);
}
