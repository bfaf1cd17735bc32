import { useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { unlink } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';
import { isVideo } from '../files/mediaFile';
import { keepInAlbum } from '../ownAlbum';
import { type Capture, keepCapture } from './captures';
import type { VisionCameraParams } from './params';
import { saveInAlbum, saveVideo } from './saveInAlbum';
import { useHasAnswered } from './useHasAnswered';

/**
 * Without a callback, photos go to the client's own album. That album shows no videos, so they go to the device's
 * album.
 */
const saveInAlbums = async (captures: readonly Capture[]): Promise<void> => {
  // Both albums store a copy, so the original can be deleted.
  const photos = captures.filter(({ name }) => !isVideo(name));
  const videos = captures.filter(({ name }) => isVideo(name));
  const storePhoto = async (photo: Capture) => {
    if (await keepInAlbum([photo])) await unlink(photo.path);
  };
  // Begin with all photos at once, because the user may switch projects soon.
  await Promise.all(photos.map(storePhoto));
  for (const { path } of videos) if (await saveInAlbum(path)) await unlink(path);
};

/**
 * Passes on what the camera takes. With a mode, each photo or video is passed on at once. Without one, they are
 * collected until the user has finished.
 */
export function useTaken(params: VisionCameraParams = {}, collects: boolean, close: () => void) {
  const { callback, continuousShooting, room = 1, needSave } = params;
  const [captures, setCaptures] = useState<readonly Capture[]>([]);
  const [photos, setPhotos] = useState<readonly string[]>([]);
  const answered = useHasAnswered(params.cancelCallback);
  const answer: NonNullable<typeof callback> = (...found) => {
    answered.current = true;
    callback?.(...found);
  };
  const collect = async (...found: Parameters<typeof keepCapture>) => {
    try {
      const capture = await keepCapture(...found);
      if (needSave) await saveInAlbum(capture.path);
      setCaptures((others) => [...others, capture]);
    } catch (error) {
      logError('keeping a capture', error);
      Toast.fail(t('保存文件出错。'));
    }
  };
  return {
    /** Photos and videos that would be lost if the user left now. */
    captures,
    /** Paths of the photos that were already passed on. */
    photos,
    /** True if the opener has its result, or another page will call back with it. */
    answered,
    onPhoto: async (path: string): Promise<void> => {
      if (collects) return collect(path, 'img');
      setPhotos([...photos, path]);
      answer(path);
      if (!continuousShooting && photos.length + 1 >= room) close();
    },
    onVideo: async (path: string, thumbnailPath?: string): Promise<void> => {
      if (collects) return collect(path, 'video', thumbnailPath);
      void saveVideo(path, needSave);
      if (thumbnailPath) answer(path, thumbnailPath);
      else answer(path);
      close();
    },
    finish: () => {
      close();
      if (callback) answer([...captures]);
      else saveInAlbums(captures).catch((error) => logError('captures', error));
    },
  };
}
