import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';
import { missingFile, namesOf } from './filePaths';

/** Files in the browser's private file system, which only this site can read. */
type Handle = FileSystemFileHandle | FileSystemDirectoryHandle;

/** Browsers support `move`, but TypeScript's DOM types do not have it yet. */
type Movable = FileSystemFileHandle & { move(folder: FileSystemDirectoryHandle, name: string): Promise<void> };

/** Files that are still being written. Browsers use the second extension themselves. */
export const isUnfinished = (name: string): boolean => /\.(unfinished|crswap)$/.test(name);

const root = (): Promise<FileSystemDirectoryHandle> => {
  if (!globalThis.navigator?.storage?.getDirectory) throw new Unavailable(t('当前浏览器无法保存文件'));
  return navigator.storage.getDirectory();
};

export const openFolder = async (names: string[], create = false): Promise<FileSystemDirectoryHandle> => {
  let folder = await root();
  for (const name of names) folder = await folder.getDirectoryHandle(name, { create });
  return folder;
};

/** The folders that are being opened. Lists read hundreds of files at once, and each step to their folder takes time. */
const opening = new Map<string, Promise<FileSystemDirectoryHandle>>();

const findFolder = (names: string[]): Promise<FileSystemDirectoryHandle> => {
  const path = names.join('/');
  const folder = opening.get(path) ?? openFolder(names).finally(() => opening.delete(path));
  opening.set(path, folder);
  return folder;
};

const isMissing = (error: unknown) => error instanceof Error && error.name === 'NotFoundError';
const isOtherKind = (error: unknown) => error instanceof Error && error.name === 'TypeMismatchError';

/** Returns the file or folder at a path, or null. */
export const find = async (path: string): Promise<Handle | null> => {
  const names = namesOf(path);
  const name = names.pop();
  try {
    const folder = await findFolder(names);
    if (name === undefined) return folder;
    try {
      return await folder.getFileHandle(name);
    } catch (error) {
      if (!isOtherKind(error)) throw error;
      return await folder.getDirectoryHandle(name);
    }
  } catch (error) {
    // The path does not exist, or one of its parents is a file.
    if (isMissing(error) || isOtherKind(error)) return null;
    throw error;
  }
};

export const readBlob = async (path: string): Promise<File> => {
  const handle = await find(path);
  if (handle?.kind !== 'file') throw missingFile(path);
  return handle.getFile();
};

/** Replaces the file at `path` in one step. */
export const moveTo = async (file: FileSystemFileHandle, path: string): Promise<void> => {
  const names = namesOf(path);
  const name = names.pop() ?? '';
  await (file as Movable).move(await openFolder(names, true), name);
};

/** Other tabs may write at the same time, so file names contain a random id. */
const tab = Math.random().toString(36).slice(2);
let lastFile = 0;

/** Replaces a file with what `fill` writes. The old content stays until the new one is complete. */
export const replaceFile = async (
  path: string,
  fill: (file: FileSystemWritableFileStream) => Promise<void>,
): Promise<void> => {
  lastFile += 1;
  // Take the number before the first `await`, because another call may start meanwhile.
  const unfinished = `${tab}.${lastFile}.unfinished`;
  const folder = await openFolder(namesOf(path).slice(0, -1), true);
  const handle = await folder.getFileHandle(unfinished, { create: true });
  const file = await handle.createWritable();
  try {
    await fill(file);
    await file.close();
    await moveTo(handle, path);
  } catch (error) {
    await file.abort();
    await folder.removeEntry(unfinished);
    throw error;
  }
};

const isBeingWritten = (error: unknown) => error instanceof Error && error.name === 'NoModificationAllowedError';

/** Deletes a file, or a folder with its content. Browsers refuse while a file in it is being written, so try again then. */
export const remove = async (path: string, tries = 100): Promise<void> => {
  if (!(await find(path))) throw missingFile(path);
  const names = namesOf(path);
  const name = names.pop() ?? '';
  try {
    await (await openFolder(names)).removeEntry(name, { recursive: true });
  } catch (error) {
    if (!isBeingWritten(error) || tries <= 1) throw error;
    await new Promise((resolve) => setTimeout(resolve, 50));
    await remove(path, tries - 1);
  }
};
