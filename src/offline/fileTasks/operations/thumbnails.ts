import { fileEngine } from '../engine';
import { hashInfo } from '../store/fileFacts';
import { localUrlToWebUrl } from '../store/LocalStaticServer';

const thumbnailOf = (userKey: string) =>
  ({ fileSource: 'thumbnail', userKey, extension: 'jpg', shareLevel: 2 }) as const;

/** Stores a picture as the thumbnail of a file. It is found for every file with the same content. */
export const makeThumbnail = async (picture: string, file: string) => {
  const { shareLevel, ...key } = thumbnailOf((await hashInfo(file)) ?? file);
  const path = await fileEngine().store.saveFile(picture, { ...key, shareLevel });
  return { ...key, path, url: await localUrlToWebUrl(path) };
};

export const findThumbnail = async (digest: string): Promise<{ url: string } | null> => {
  const path = await fileEngine().store.find(thumbnailOf(digest));
  return path ? { url: await localUrlToWebUrl(path) } : null;
};
