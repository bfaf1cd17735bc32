import { mkdir, moveFile, readDir } from '#/platform/storage/files';
import { readBlob, replaceFile } from '../internal/storage/privateFiles';
import { wholeFolders } from '../internal/storage/wholeFolder';

/** Browsers can move only files, not folders. */
const moveFolder = async (from: string, to: string): Promise<void> => {
  await mkdir(to);
  for (const { path, name, isDirectory } of await readDir(from)) {
    await (isDirectory ? moveFolder : moveFile)(path, `${to}/${name}`);
  }
};

const extract = async (archive: string, folder: string): Promise<void> => {
  const [{ unzip: unpack }, file] = await Promise.all([import('fflate'), readBlob(archive)]);
  const bytes = new Uint8Array(await file.arrayBuffer());
  const entries = await new Promise<Record<string, Uint8Array>>((resolve, reject) => {
    unpack(bytes, (error, result) => (error ? reject(error) : resolve(result)));
  });
  for (const [name, content] of Object.entries(entries)) {
    if (name.endsWith('/')) await mkdir(`${folder}/${name}`);
    else await replaceFile(`${folder}/${name}`, (entry) => entry.write(content as Uint8Array<ArrayBuffer>));
  }
};

/**
 * `unzip` unpacks an archive into a folder, which is created or replaced only when everything is complete.
 * `liftSingleFolder` leaves out a folder that contains everything else. Use `hasFolder` to look for the folder, because
 * it also finishes an interrupted replacement.
 */
export const { unzip, hasFolder, removeFolder } = wholeFolders({ extract, moveFolder });
