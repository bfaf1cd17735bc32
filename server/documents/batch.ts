/*
 * Carries out operations on several files of a container: deleting, moving, copying, and restoring
 * from the recycle bin or emptying it. Deleting, moving and copying hand a decision for one file
 * to `each`, which sorts the results into success and failure. Restoring and emptying look into
 * `container.files` directly, because `presentFile` does not return deleted files. The container's
 * map is changed in place, so a file sees the effects of those processed before it.
 */
import type { Context } from '../context';
import type { Container } from '../data/documents/containers';
import type { DocumentFile } from '../data/documents/documentFile';
import { mayChange } from './rights';
import { childrenOf, descendantsOf, namesake, openFolder, presentFile } from './tree';

const short = ({ fileId, name, folder, parentId }: DocumentFile) => ({ fileId, name, folder, parentId });

/** Processes each file separately, so that one failure does not stop the others. */
function each(container: Container, fileIds: string[], work: (file: DocumentFile) => boolean) {
  const success: ReturnType<typeof short>[] = [];
  const failure: ReturnType<typeof short>[] = [];
  for (const fileId of fileIds) {
    const file = presentFile(container, String(fileId));
    // A file that is missing or already in the bin appears in neither list. This includes a file
    // whose folder was deleted earlier in the same batch.
    if (!file) continue;
    // Taken before `work` runs, so that a moved file is reported with its former folder.
    const record = short(file);
    (work(file) ? success : failure).push(record);
  }
  return { success, failure };
}

const purge = (container: Container, file: DocumentFile) => {
  // Items inside that were deleted separately are not among the descendants. They stay in the bin,
  // and `restore` puts them into the root.
  for (const inner of descendantsOf(container, file.fileId)) container.files.delete(inner.fileId);
  container.files.delete(file.fileId);
};

export const remove = (context: Context, container: Container, fileIds: string[], forGood: boolean) =>
  each(container, fileIds, (file) => {
    if (!mayChange(context, container, file, 'delete')) return false;
    // Only the folder itself gets the mark; its content disappears because `presentFile` also
    // checks the parents.
    if (forGood) purge(container, file);
    else file.deletedAt = Date.now();
    return true;
  });

const holds = (container: Container, folder: DocumentFile, fileId: string) =>
  folder.fileId === fileId || descendantsOf(container, folder.fileId).some((file) => file.fileId === fileId);

/** Makes sure that a file can be placed in a folder. It replaces a file with the same name, but never a folder. */
const makeRoom = (container: Container, file: DocumentFile, folderId: string): boolean => {
  // A folder inside itself would form a ring of parents without a way to the root, and walking up
  // the parents would never end.
  if (file.folder && holds(container, file, folderId)) return false;
  const former = namesake(container, folderId, file.name);
  // A file moved to the folder it is already in finds itself here and must not be deleted.
  if (!former || former.fileId === file.fileId) return true;
  if (former.folder || file.folder) return false;
  container.files.delete(former.fileId);
  return true;
};

export function move(context: Context, container: Container, fileIds: string[], folderId: string) {
  openFolder(context, container, folderId, 'create');
  return each(container, fileIds, (file) => {
    // `makeRoom` comes last because it may delete a file, which must not happen if the right is
    // missing.
    if (!mayChange(context, container, file, 'delete') || !makeRoom(container, file, folderId)) return false;
    file.parentId = folderId;
    return true;
  });
}

function duplicate(context: Context, container: Container, file: DocumentFile, parentId: string) {
  const fileId = String(context.newId());
  const inner = childrenOf(container, file.fileId);
  // The copy keeps the `objectId`, so both entries refer to the same stored content. A lock is not
  // copied.
  container.files.set(fileId, { ...file, fileId, parentId, createTime: Date.now(), locked: undefined });
  for (const child of inner) duplicate(context, container, child, fileId);
}

export function copy(context: Context, container: Container, fileIds: string[], folderId: string) {
  openFolder(context, container, folderId, 'create');
  return each(container, fileIds, (file) => {
    // Copying a file into its own folder has no effect.
    if (file.parentId === folderId) return !file.folder;
    if (!mayChange(context, container, file, 'download') || !makeRoom(container, file, folderId)) return false;
    duplicate(context, container, file, folderId);
    return true;
  });
}

/** Restores files to their original folder, or to the root if that no longer exists. */
export function restore(container: Container, fileIds: string[]) {
  for (const fileId of fileIds) {
    const file = container.files.get(String(fileId));
    if (!file?.deletedAt) continue;
    if (!presentFile(container, file.parentId)) file.parentId = container.rootId;
    // If "a.pdf" is taken, the name becomes "a(1).pdf". If that is taken too, the number is
    // replaced, giving "a(2).pdf".
    for (let copies = 1; namesake(container, file.parentId, file.name); copies++) {
      file.name = file.name.replace(/(\(\d+\))?(\.[^.]*)?$/, (_, _number, ending = '') => `(${copies})${ending}`);
    }
    // The mark goes last: until then `namesake` overlooks this file, so it cannot clash with
    // itself.
    delete file.deletedAt;
  }
}

export const binOf = (container: Container) =>
  [...container.files.values()]
    .filter((file) => file.deletedAt)
    .sort((a, b) => Number(b.deletedAt) - Number(a.deletedAt));

export function emptyBin(container: Container, fileIds = binOf(container).map((file) => file.fileId)) {
  for (const fileId of fileIds) {
    const file = container.files.get(String(fileId));
    if (file?.deletedAt) purge(container, file);
  }
}
