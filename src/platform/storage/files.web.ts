import { fromUint8Array, toUint8Array } from 'js-base64';
import { md5Stream } from '../crypto';
import { inOrder } from '../internal/inOrder';
import { type Encoding, type FileEntry, type Folders, missingFile, namesOf } from '../internal/storage/filePaths';
import {
  find,
  isUnfinished,
  moveTo,
  openFolder,
  readBlob,
  remove,
  replaceFile,
} from '../internal/storage/privateFiles';

export { type Encoding, type FileEntry, type Folders, pathOf } from '../internal/storage/filePaths';

export const folders: Folders = {
  documents: '/documents',
  caches: '/caches',
  library: '/library',
  temp: '/temp',
  external: '/sdcard',
};

/** Operations on the same path run one after another. */
const steps = inOrder();
const step = async <T>(path: string, task: () => Promise<T>): Promise<T> => steps(namesOf(path).join('/'), task);

const bytesOf = (content: string, encoding: Encoding): string | Uint8Array<ArrayBuffer> =>
  encoding === 'base64' ? new Uint8Array(toUint8Array(content)) : content;

export const exists = (path: string): Promise<boolean> => step(path, async () => (await find(path)) !== null);

/** Creates the folder and its parents, if they do not exist. */
export const mkdir = async (path: string): Promise<void> => {
  await openFolder(namesOf(path), true);
};

export const readDir = async (path: string): Promise<FileEntry[]> => {
  const folder = await find(path);
  if (folder?.kind !== 'directory') throw missingFile(path);
  const entries: Promise<FileEntry>[] = [];
  for await (const name of folder.keys()) {
    if (!isUnfinished(name)) entries.push(stat(`${path.replace(/\/$/, '')}/${name}`));
  }
  return Promise.all(entries);
};

export const readFile = (path: string, encoding: Encoding = 'utf8'): Promise<string> =>
  step(path, async () => {
    const file = await readBlob(path);
    return encoding === 'base64' ? fromUint8Array(new Uint8Array(await file.arrayBuffer())) : file.text();
  });

/** Replaces the whole file and creates its parent folders. If interrupted, the file has its old content or the new. */
export const writeFile = (path: string, content: string, encoding: Encoding = 'utf8'): Promise<void> =>
  step(path, () => replaceFile(path, (file) => file.write(bytesOf(content, encoding))));

export const appendFile = (path: string, content: string, encoding: Encoding = 'utf8'): Promise<void> =>
  step(path, async () => {
    const before = await find(path);
    await replaceFile(path, async (file) => {
      if (before?.kind === 'file') await file.write(await before.getFile());
      await file.write(bytesOf(content, encoding));
    });
  });

export const stat = (path: string): Promise<FileEntry> =>
  step(path, async () => {
    const handle = await find(path);
    if (!handle) throw missingFile(path);
    const name = namesOf(path).at(-1) ?? '';
    if (handle.kind === 'directory') return { path, name, size: 0, mtime: 0, isDirectory: true };
    const { size, lastModified } = await handle.getFile();
    return { path, name, size, mtime: lastModified, isDirectory: false };
  });

/** Copies a file or a folder. An existing file at the target is replaced, as by `writeFile`. */
export const copyFile = async (from: string, to: string): Promise<void> => {
  if (!(await stat(from)).isDirectory) {
    const source = await readBlob(from);
    await step(to, () => replaceFile(to, (file) => file.write(source)));
    return;
  }
  await mkdir(to);
  for (const entry of await readDir(from)) await copyFile(entry.path, `${to}/${entry.name}`);
};

/** Moves a file or a folder. An existing file at the target is replaced, as by `writeFile`. */
export const moveFile = async (from: string, to: string): Promise<void> => {
  if (namesOf(from).join('/') === namesOf(to).join('/')) return;
  const source = await find(from);
  if (source?.kind === 'file') {
    await step(to, () => moveTo(source, to));
    return;
  }
  await copyFile(from, to);
  await unlink(from);
};

/** Deletes a file, or a folder with its content. */
export const unlink = (path: string): Promise<void> => step(path, () => remove(path));

/** MD5 of the content. */
export const hash = (path: string): Promise<string> =>
  step(path, async () => {
    const sum = md5Stream();
    const reader = (await readBlob(path)).stream().getReader();
    for (;;) {
      const part = await reader.read();
      if (part.done) return sum.end();
      sum.add(part.value);
    }
  });

/** Free space in bytes. */
export const freeSpace = async (): Promise<number> => {
  const { quota = 0, usage = 0 } = await navigator.storage.estimate();
  return quota - usage;
};
