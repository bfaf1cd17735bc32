import { type RefObject, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Camera } from '#/platform/media/CameraView';
import { combineImage } from '#/platform/media/picture';
import { videoFrame } from '#/platform/media/videoFrame';
import { unlink } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';
import type { QuarterTurn } from './mark/placement';
import type { Watermark } from './mark/VisionWaterMarkView';

/** "closed" until the camera shows its picture. */
export type Work = 'closed' | 'idle' | 'busy' | 'recording';

const PHOTO_SIDE = 1080;
const VIDEO_BYTES = 83_886_080;
/** Limit for videos with `isSmall`. */
const SMALL_VIDEO_BYTES = 41_943_040;

const nowhere = { width: 0, height: 0 };
const turnUpright = (photo: string, turn: QuarterTurn) =>
  turn ? combineImage(photo, null, { ...nowhere, pageX: 0, pageY: 0, landscape: turn === 1 ? 3 : 4 }, nowhere) : photo;

interface Options {
  camera: RefObject<Camera | null>;
  /** Undefined if photos get no watermark. */
  watermark: RefObject<Watermark | null>;
  /** How the device is held. */
  turn: QuarterTurn;
  isSmall?: boolean;
  onPhoto: (path: string) => Promise<void> | void;
  onVideo: (path: string, thumbnailPath?: string) => Promise<void> | void;
}

/** Takes photos and videos, one at a time, and reports errors to the user. */
export function useCapture({ camera, watermark, turn, isSmall, onPhoto, onVideo }: Options) {
  const [work, setWork] = useState<Work>('closed');
  const current = useRef<Work>('closed');
  const change = (now: Work) => {
    current.current = now;
    setWork(now);
  };

  const run = async (kind: 'busy' | 'recording', failure: string, task: (device: Camera) => Promise<void>) => {
    const device = camera.current;
    if (!device || current.current !== 'idle') return false;
    change(kind);
    try {
      await task(device);
    } catch (error) {
      logError(failure, error);
      Toast.fail(t(failure));
    }
    change('idle');
    return true;
  };

  const takePhoto = async () => {
    const taken = await run('busy', '拍照失败, 请重试', async (device) => {
      const burn = watermark.current?.hold();
      // Resume at once, so that the user can aim again while the photo is still being processed. Not twice: Android
      // restarts the camera each time.
      const { path } = await device.takePhoto(PHOTO_SIDE).finally(device.resume);
      const finished = await (burn ? burn(path) : turnUpright(path, turn));
      if (finished !== path) unlink(path).catch((error) => logError('the photo before its watermark', error));
      await onPhoto(finished);
    });
    if (!taken) Toast.info(t('正在拍摄中，请稍后重试'));
  };

  const record = () =>
    run('recording', '录像失败, 请重试', async (device) => {
      const path = await device.record({ maxBytes: isSmall ? SMALL_VIDEO_BYTES : VIDEO_BYTES });
      change('busy');
      if (!path) return;
      const frame = await videoFrame(path).catch((error) => logError('picture of a video', error));
      await onVideo(path, frame?.path);
    });

  return {
    work,
    takePhoto,
    record,
    stopRecording: () => camera.current?.stop(),
    /** The camera may close and open again while the page is shown, for example when the user changes its side. */
    onReady: (ready: boolean) => {
      if (!ready) change('closed');
      else if (current.current === 'closed') change('idle');
    },
  };
}
