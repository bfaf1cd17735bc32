import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { exists, folders, unlink } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

export const picturesFolder = `${folders.library}/keptPictures`;

/** One folder for each user and project, so that clearing one does not delete the pictures of others. */
const folder = () =>
  `${picturesFolder}/${[storage.getTenantId(), storage.getUserId(), storage.loadProject()].join('_')}`;

/** The kind of picture, and the ids that identify it. */
export type PictureName = ['markup' | 'document', ...(Id | undefined)[]];

const pathOf = (name: PictureName) => `${folder()}/${name.join('_').replace(/[\\/]/g, '_')}.png`;

/** Keeps a picture for offline use. */
export const keepPicture = async (url: string, name: PictureName): Promise<void> => {
  const path = pathOf(name);
  if (!isWebClient() && !(await exists(path))) await download({ url, path }).done;
};

export const keptPicture = async (name: PictureName): Promise<string | undefined> => {
  const path = pathOf(name);
  return (await exists(path)) ? mediaAddress(path) : undefined;
};

export const clearPictures = async (): Promise<void> => {
  const own = folder();
  if (await exists(own)) await unlink(own);
};
