import { getThumbnailAsync } from 'expo-video-thumbnails';
import { namesOf } from '../internal/storage/filePaths';
import { mediaAddress } from './mediaAddress';

interface VideoFrame {
  /** A picture file. */
  path: string;
  width: number;
  height: number;
}

/** A picture of a video's beginning. Rejects when the video cannot be read. */
export const videoFrame = async (video: string): Promise<VideoFrame> => {
  const { uri, width, height } = await getThumbnailAsync(await mediaAddress(video), { time: 100, quality: 0.8 });
  return { path: `/${namesOf(uri).join('/')}`, width, height };
};
