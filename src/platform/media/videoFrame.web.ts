import { t } from '#/core/i18n';
import { makeCanvas, storeCanvas } from '../internal/media/canvas';
import { mediaAddress } from './mediaAddress';

interface VideoFrame {
  /** Path of the picture. */
  path: string;
  width: number;
  height: number;
}

/** Returns a picture of the video's beginning. Rejects if the video cannot be read. */
export const videoFrame = async (source: string): Promise<VideoFrame> => {
  const video = Object.assign(document.createElement('video'), {
    muted: true,
    preload: 'auto',
    crossOrigin: 'anonymous',
    src: await mediaAddress(source),
  });
  try {
    await new Promise((resolve, reject) => {
      // Right after loading, the frame may still be black, so seek first.
      video.onloadeddata = () => {
        video.currentTime = Math.min(0.1, video.duration || 0);
      };
      video.onseeked = resolve;
      video.onerror = () => reject(new Error(video.error?.message || t('视频无法读取')));
    });
    const { videoWidth: width, videoHeight: height } = video;
    const { canvas, pen } = makeCanvas(width, height);
    pen.drawImage(video, 0, 0);
    return { path: await storeCanvas(canvas, 'jpg'), width, height };
  } finally {
    video.removeAttribute('src');
    video.load();
  }
};
