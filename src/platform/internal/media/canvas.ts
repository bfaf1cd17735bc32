/*
 * Makes canvases for drawing and stores finished drawings as files in the temporary folder.
 */
import { t } from '#/core/i18n';
import { folders } from '../../storage/files';
import { replaceFile } from '../storage/privateFiles';

export const makeCanvas = (width: number, height: number) => {
  const canvas = document.createElement('canvas');
  // Rounded because a canvas has whole pixels, so callers should read the real size from it.
  Object.assign(canvas, { width: Math.round(width), height: Math.round(height) });
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error(t('图片处理失败'));
  return { canvas, pen };
};

let lastFile = 0;

/** Stores the drawing as a new file and returns its path. */
export const storeCanvas = async (canvas: HTMLCanvasElement, type: 'jpg' | 'png'): Promise<string> => {
  const picture = await new Promise<Blob | null>((done) =>
    canvas.toBlob(done, type === 'jpg' ? 'image/jpeg' : 'image/png', 0.9),
  );
  // The browser passes null if it cannot encode the canvas, for example one without any area.
  if (!picture) throw new Error(t('图片处理失败'));
  // Keeps paths different when two drawings are stored within the same millisecond.
  lastFile += 1;
  const path = `${folders.temp}/picture-${Date.now()}-${lastFile}.${type}`;
  await replaceFile(path, (file) => file.write(picture));
  return path;
};
