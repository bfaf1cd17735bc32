import { OfflineManager2 } from '#/offline/fileTasks';
import { thumbnail } from '#/platform/media/picture';
import { videoFrame } from '#/platform/media/videoFrame';

interface Thumbnail {
  url: string;
  width?: number;
  height?: number;
}

const SIZE = 400;

/** Recognised by the extension, in any letter case. */
const isVideo = (path: string) => /\.(mp4|mov|m4v|3gp|webm)$/i.test(path);

const getVideoThumbnailUrl = async (path: string): Promise<Thumbnail> => {
  const frame = await videoFrame(path);
  const { url } = await OfflineManager2.makeThumbnail(frame.path, path);
  return { url, width: frame.width || 96, height: frame.height || 96 };
};

const getImageThumbnailUrl = async (path: string): Promise<Thumbnail> => {
  const { url } = await OfflineManager2.makeThumbnail(await thumbnail(path, SIZE, SIZE), path);
  return { url, width: SIZE, height: SIZE };
};

/** A thumbnail of a file on the device, with an address that web pages can load. */
export const getThumbnailUrl = async (path: string, digest?: string): Promise<Thumbnail> =>
  (digest && (await OfflineManager2.findThumbnail(digest))) ||
  (isVideo(path) ? getVideoThumbnailUrl(path) : getImageThumbnailUrl(path));
