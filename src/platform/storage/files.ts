import * as disk from 'expo-file-system/legacy';
import { inOrder } from '../internal/inOrder';
import { fileUri } from '../internal/storage/devicePaths';
import { type Encoding, type FileEntry, missingFile, namesOf } from '../internal/storage/filePaths';

export { folders } from '../internal/storage/devicePaths';
export { type Encoding, type FileEntry, pathOf } from '../internal/storage/filePaths';

const parentOf = (uri: string) => uri.slice(0, uri.lastIndexOf('/'));

/**
 * The system truncates or deletes a target before it writes, so an interrupted write would lose data. New content is
 * therefore written next to the target, renamed when complete, and then moved over it. The next access finishes an
 * interrupted move.
 */
const UNFINISHED = '.unfinished';
const COMPLETE = '.complete';

const finishReplacement = async (uri: string): Promise<void> => {
  if ((await disk.getInfoAsync(uri + COMPLETE)).exists) await disk.moveAsync({ from: uri + COMPLETE, to: uri });
};

const replace = async (uri: string, fill: (unfinished: string) => Promise<void>): Promise<void> => {
  await finishReplacement(uri);
  await disk.makeDirectoryAsync(parentOf(uri), { intermediates: true });
  await disk.deleteAsync(uri + UNFINISHED, { idempotent: true });
  try {
    await fill(uri + UNFINISHED);
  } catch (error) {
    // The first part of a large file would leave a full device without any room.
    await disk.deleteAsync(uri + UNFINISHED, { idempotent: true });
    throw error;
  }
  await disk.moveAsync({ from: uri + UNFINISHED, to: uri + COMPLETE });
  await finishReplacement(uri);
};

/** Operations on the same path run one after another. */
const steps = inOrder();
const step = async <T>(path: string, task: (uri: string) => Promise<T>): Promise<T> => {
  const uri = fileUri(path);
  return steps(uri, () => task(uri));
};

const existing = async (path: string, uri: string, options?: { md5: boolean }) => {
  await finishReplacement(uri);
  const info = await disk.getInfoAsync(uri, options);
  if (!info.exists) throw missingFile(path);
  return info;
};

export const exists = (path: string): Promise<boolean> =>
  step(path, async (uri) => {
    await finishReplacement(uri);
    return (await disk.getInfoAsync(uri)).exists;
  });

/** Creates the folder and its parents, if they do not exist. */
export const mkdir = async (path: string): Promise<void> =>
  disk.makeDirectoryAsync(fileUri(path), { intermediates: true });

export const readDir = async (path: string): Promise<FileEntry[]> => {
  if (!(await stat(path)).isDirectory) throw missingFile(path);
  const names = (await disk.readDirectoryAsync(fileUri(path)))
    .filter((name) => !name.endsWith(UNFINISHED))
    .map((name) => (name.endsWith(COMPLETE) ? name.slice(0, -COMPLETE.length) : name));
  return Promise.all([...new Set(names)].map((name) => stat(`${path.replace(/\/$/, '')}/${name}`)));
};

export const readFile = (path: string, encoding: Encoding = 'utf8'): Promise<string> =>
  step(path, async (uri) => {
    await existing(path, uri);
    return disk.readAsStringAsync(uri, { encoding });
  });

/** Replaces the whole file and creates its parent folders. If interrupted, the file has its old content or the new. */
export const writeFile = (path: string, content: string, encoding: Encoding = 'utf8'): Promise<void> =>
  step(path, (uri) => replace(uri, (unfinished) => disk.writeAsStringAsync(unfinished, content, { encoding })));

/** @public */
export const appendFile = (path: string, content: string, encoding: Encoding = 'utf8'): Promise<void> =>
  step(path, async (uri) => {
    await finishReplacement(uri);
    await disk.makeDirectoryAsync(parentOf(uri), { intermediates: true });
    await disk.writeAsStringAsync(uri, content, { encoding, append: true });
  });

export const stat = (path: string): Promise<FileEntry> =>
  step(path, async (uri) => {
    const { size, isDirectory, modificationTime } = await existing(path, uri);
    return {
      path,
      name: namesOf(path).at(-1) ?? '',
      size: isDirectory ? 0 : size,
      mtime: modificationTime * 1000,
      isDirectory,
    };
  });

/** Copies a file or a folder. An existing file at the target is replaced, as by `writeFile`. */
export const copyFile = async (from: string, to: string): Promise<void> => {
  const { isDirectory } = await stat(from);
  if (!isDirectory) {
    await step(to, (uri) => replace(uri, (unfinished) => disk.copyAsync({ from: fileUri(from), to: unfinished })));
    return;
  }
  await mkdir(to);
  for (const entry of await readDir(from)) await copyFile(entry.path, `${to}/${entry.name}`);
};

/** Moves a file or a folder. An existing file at the target is replaced, as by `writeFile`. */
export const moveFile = async (from: string, to: string): Promise<void> => {
  if (fileUri(from) === fileUri(to)) return;
  const { isDirectory } = await stat(from);
  if (!isDirectory) {
    await step(to, (uri) => replace(uri, (unfinished) => disk.moveAsync({ from: fileUri(from), to: unfinished })));
    return;
  }
  await copyFile(from, to);
  await unlink(from);
};

/** Deletes a file, or a folder with its content. */
export const unlink = (path: string): Promise<void> =>
  step(path, async (uri) => {
    await existing(path, uri);
    await disk.deleteAsync(uri);
  });

/** MD5 of the content. */
export const hash = (path: string): Promise<string> =>
  step(path, async (uri) => {
    const { md5 } = await existing(path, uri, { md5: true });
    if (!md5) throw missingFile(path);
    return md5;
  });

/** Free space in bytes. */
export const freeSpace = (): Promise<number> => disk.getFreeDiskStorageAsync();
