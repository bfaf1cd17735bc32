import { readCode } from '../internal/codes';
import { makeCanvas, storeCanvas } from '../internal/media/canvas';
import type { CodePicture } from '../internal/media/codePicture';
import type { PickedFile } from './picker';

export type { CodePicture } from '../internal/media/codePicture';

/** Returns the text of the QR code in a chosen picture, with a copy of the picture that is small enough to upload. */
export const readCodePicture = async ({ file, url }: PickedFile, side: number): Promise<CodePicture | undefined> => {
  const picture = await createImageBitmap(file ?? (await (await fetch(url)).blob()));
  const text = await readCode(picture);
  if (!text) return undefined;
  const scale = Math.min(1, side / Math.min(picture.width, picture.height));
  const { canvas, pen } = makeCanvas(picture.width * scale, picture.height * scale);
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return { text, photo: { path: await storeCanvas(canvas, 'jpg'), width: canvas.width, height: canvas.height } };
};
