import { getThumbnailAsync } from 'expo-video-thumbnails';
import { namesOf } from '../internal/storage/filePaths';
import { mediaAddress } from './mediaAddress';

interface VideoFrame {
  /** Path of the picture. */
  path: string;
  width: number;
  height: number;
}

/** Returns a picture of the video's beginning. Rejects if the video cannot be read. */
export const videoFrame = async (video: string): Promise<VideoFrame> => {
  const { uri, width, height } = await getThumbnailAsync(await mediaAddress(video), { time: 100, quality: 0.8 });
  return { path: `/${namesOf(uri).join('/')}`, width, height };
};
