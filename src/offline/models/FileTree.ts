import { type Id, sameId } from '#/core/ids';
import type { StoredFile } from './OfflineProjectDataStore';

/** The parent id of everything at the top of a version, whatever id the root folder has on the server. */
const top = '0';

/** The files and folders of one version. */
export class FileTree {
  private readonly inFolder = new Map<string, StoredFile[]>();
  /** The server's id of the root folder. */
  readonly root?: Id;

  constructor(readonly files: readonly StoredFile[]) {
    for (const file of files) {
      const folder = String(file.parentId ?? top);
      const neighbours = this.inFolder.get(folder);
      if (neighbours) neighbours.push(file);
      else this.inFolder.set(folder, [file]);
      if (folder === top) this.root ??= file.pId;
    }
  }

  childrenOf(folderId: Id = top): readonly StoredFile[] {
    return this.inFolder.get(sameId(folderId, this.root) ? top : String(folderId)) ?? [];
  }

  /** All files below a folder, at any depth. */
  filesUnder(folderId?: Id): StoredFile[] {
    return this.childrenOf(folderId).flatMap((file) => (file.folder ? this.filesUnder(file.fileId) : file));
  }
}

/**
 * Converts the server's list of everything in a version to the format on the device: files at the top have the parent
 * "0".
 */
export const fromTop = (files: readonly StoredFile[], versionId: Id): StoredFile[] => {
  const folders = new Set(files.filter(({ folder }) => folder).map(({ fileId }) => String(fileId)));
  return files.map((file) => ({
    workspaceId: versionId,
    ...file,
    // Not every file has a name.
    name: file.name ?? '',
    ...(!folders.has(String(file.parentId)) && { parentId: top, pId: file.parentId }),
  }));
};
