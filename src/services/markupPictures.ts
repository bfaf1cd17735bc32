import type { Id } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import { exists, folders, unlink } from '#/platform/files';
import { mediaAddress } from '#/platform/mediaAddress';
import { download } from '#/platform/transfer';

const folder = () => `${folders.library}/markups`;
const pathOf = (containerId: Id, markupId: Id) => `${folder()}/${containerId}_${markupId}.png`;

/** Keeps the picture of a markup for a time without a network. */
export const keepMarkupPicture = async (url: string, containerId: Id, markupId: Id): Promise<void> => {
  const path = pathOf(containerId, markupId);
  if (!isWebClient() && !(await exists(path))) await download({ url, path }).done;
};

export const keptMarkupPicture = async (containerId: Id, markupId: Id): Promise<string | undefined> => {
  const path = pathOf(containerId, markupId);
  return (await exists(path)) ? mediaAddress(path) : undefined;
};

export const clearMarkupPictures = async (): Promise<void> => {
  if (await exists(folder())) await unlink(folder());
};
