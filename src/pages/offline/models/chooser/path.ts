import { type Id, sameId } from '#/core/ids';
import type { FileTree, StoredFile } from '#/offline/models';
import type { BreadcrumbEntry } from '#/widgets/documents/FolderBreadcrumbView';

/** The path from the top to a folder. Each entry includes the folders beside it. */
export const pathTo = (tree: FileTree, folderId?: Id): BreadcrumbEntry[] => {
  const folder = tree.files.find(({ fileId }) => sameId(fileId, folderId));
  if (!folder) return [];
  const dir = tree.childrenOf(folder.parentId).filter((file: StoredFile) => file.folder);
  return [...pathTo(tree, folder.parentId), { fileId: folder.fileId, name: folder.name, dir: [...dir] }];
};
