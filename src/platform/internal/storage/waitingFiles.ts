import { mediaAddress } from '../../media/mediaAddress';
import { copyFile, exists, folders, unlink } from '../../storage/files';
import type { FileSource, KeptFile } from './fileSource';

const pathOf = (key: string) => `${folders.documents}/waitingFiles/${key}`;

/** Copies the file, because cameras and pickers use folders that the system may empty at any time. */
export const keepFile = async (key: string, { path }: FileSource): Promise<void> => {
  if (path && path !== pathOf(key)) await copyFile(path, pathOf(key));
};

export const keptFile = async (key: string): Promise<KeptFile | undefined> => {
  const path = pathOf(key);
  return (await exists(path)) ? { path, url: await mediaAddress(path) } : undefined;
};

export const dropFile = async (key: string): Promise<void> => {
  if (await exists(pathOf(key))) await unlink(pathOf(key));
};
