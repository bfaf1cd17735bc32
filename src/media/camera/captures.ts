import { folders, hash, moveFile, stat } from '#/platform/storage/files';

/** A photo or video that the camera has stored for the page that opened it. */
export interface Capture {
  path: string;
  thumbnailPath?: string;
  randomKey: string;
  extension: string;
  name: string;
  length: number;
  digest: string;
}

let lastCapture = 0;

/** Moves a photo or video out of the temporary folder, which the system may empty. */
export const keepCapture = async (taken: string, kind: 'img' | 'video', thumbnailPath?: string): Promise<Capture> => {
  lastCapture += 1;
  const randomKey = `k_${kind}_${lastCapture}_${Date.now()}`;
  const extension = taken.split('.').at(-1) ?? '';
  const name = `${randomKey}.${extension}`;
  const path = `${folders.documents}/captures/${name}`;
  await moveFile(taken, path);
  const { size: length } = await stat(path);
  return { path, thumbnailPath: thumbnailPath ?? path, randomKey, extension, name, length, digest: await hash(path) };
};
