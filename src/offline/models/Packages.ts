import { type Id, sameId } from '#/core/ids';
import type { TableRow } from '#/platform/storage/table';
import { rootPath } from '../fileStore';
import type { StoredFile } from './OfflineProjectDataStore';

/** What the device knows of the package of one revision of a file. */
export interface PackageRow extends TableRow {
  /** The folder, from the root of the offline store on. */
  value: string;
  versionId: string;
  fileId: string;
  versionIndex: string;
  /** "true" when everything is there. Any other package is on its way to the device, or from it. */
  done: string;
  /** Megabytes. */
  size: string;
  updateTime: string;
  name: string;
}

export interface UpdateState {
  isDownloaded: boolean;
  /** Only an older revision is on the device. */
  isNeedUpdate: boolean;
  /** The revision on the device, or else that of the file. */
  versionIndex: number;
}

/** Names a revision of a file in tables, queues and events. */
export const packageKey = (fileId: Id, versionId: Id, versionIndex: Id = 1): string =>
  `${fileId}_${versionId}_${versionIndex}`;

/** What the client puts into the folder of a package. */
export const pictureOf = (folder: string): string => `${folder}/thumbnail.png`;
export const treesOf = (folder: string): string => `${folder}/trees.json`;

const latest = (file: StoredFile): number => file.versionIndex ?? 1;

/** The packages that were whole on the device at one moment. */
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

  /** Of a file in a version of its store, the newest first. */
  ofFile(fileId: Id, versionId?: Id): readonly PackageRow[] {
    const all = this.byFile.get(String(fileId)) ?? [];
    return versionId === undefined ? all : all.filter((row) => sameId(row.versionId, versionId));
  }

  /** The newest that is no newer than the file itself, or than the revision asked for. */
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

  /** The small picture that came with the newest package, if there was one. */
  pictureOf(file: StoredFile, versionId: Id): string | undefined {
    const found = this.newest(file, versionId);
    return found && pictureOf(`${rootPath}${found.value}`);
  }

  /** Megabytes of the revisions that open. */
  sizeOf = (files: readonly StoredFile[], versionId: Id): number =>
    files.reduce((sum, file) => sum + Number(this.newest(file, versionId)?.size ?? 0), 0);
}
