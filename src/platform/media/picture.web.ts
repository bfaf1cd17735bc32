import { makeCanvas, storeCanvas } from '../internal/media/canvas';
import { type MarkPlace, markOnPhoto, type Size, turnOf } from '../internal/media/markPlace';
import type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';
import { longestSide } from '../internal/media/pictureSize';
import { readBlob } from '../internal/storage/privateFiles';

export type { MarkPlace, Size } from '../internal/media/markPlace';
export type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';

/** Applies the rotation that is stored in the photo's metadata. */
const open = async (path: string) => createImageBitmap(await readBlob(path), { imageOrientation: 'from-image' });

/** Returns a new photo with the mark drawn where the preview showed it. Without a mark, the photo is only rotated. */
export const combineImage = async (
  photo: string,
  mark: string | null,
  place: MarkPlace,
  box: Size,
): Promise<string> => {
  const picture = await open(photo);
  const turn = turnOf(place);
  const { width, height } = picture;
  const { canvas, pen } = turn ? makeCanvas(height, width) : makeCanvas(width, height);
  pen.save();
  pen.translate(canvas.width / 2, canvas.height / 2);
  pen.rotate((turn * Math.PI) / 180);
  pen.drawImage(picture, -width / 2, -height / 2);
  pen.restore();
  if (mark) {
    const to = markOnPhoto(picture, box, place);
    pen.drawImage(await open(mark), to.x, to.y, to.width, to.height);
  }
  return storeCanvas(canvas, 'jpg');
};

/** Returns a copy that fits into the given size and keeps its proportions. */
const shrink = async (path: string, limit: Size): Promise<string> => {
  const picture = await open(path);
  const scale = Math.min(1, limit.width / picture.width, limit.height / picture.height);
  const { canvas, pen } = makeCanvas(picture.width * scale, picture.height * scale);
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return storeCanvas(canvas, 'jpg');
};

/** Returns a copy of a photo that is small enough to upload from a building site. */
export const compressImage = (path: string): Promise<string> =>
  shrink(path, { width: longestSide, height: longestSide });

/** Returns a small copy of a picture for lists. */
export const thumbnail = (path: string, width = 400, height = 400): Promise<string> => shrink(path, { width, height });

const openAddress = async (url: string) =>
  createImageBitmap(await (await fetch(url)).blob(), { imageOrientation: 'from-image' });

/** Opens a picture that the user has chosen, and rotates it upright. */
export const openPicture = async ({ url = '' }: PictureSource): Promise<OpenPicture> => {
  const { width, height } = await openAddress(url);
  return { url, width, height };
};

/** Saves a part of an opened picture as a new file. */
export const cutOut = async ({ url }: OpenPicture, { x, y, width, height }: Part): Promise<string> => {
  const { canvas, pen } = makeCanvas(width, height);
  pen.drawImage(await openAddress(url), x, y, width, height, 0, 0, canvas.width, canvas.height);
  return storeCanvas(canvas, 'jpg');
};
