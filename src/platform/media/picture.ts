import { type Action, manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { type MarkPlace, markOnPhoto, type Size, turnOf } from '../internal/media/markPlace';
import type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';
import { layOver } from '../internal/media/pictureJobs';
import { longestSide } from '../internal/media/pictureSize';
import { namesOf } from '../internal/storage/filePaths';
import { mediaAddress } from './mediaAddress';

export type { MarkPlace, Size } from '../internal/media/markPlace';
export type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';

const pathOf = (uri: string) => `/${namesOf(uri).join('/')}`;

const change = async (path: string, ...actions: Action[]) =>
  manipulateAsync(await mediaAddress(path), actions, { format: SaveFormat.JPEG, compress: 0.9 });

/**
 * A new photo with the mark drawn where it lay over the preview; without a mark the photo is only turned. A page that
 * calls this shows a `PhotoCompositor`.
 */
export const combineImage = async (
  photo: string,
  mark: string | null,
  place: MarkPlace,
  box: Size,
): Promise<string> => {
  const turn = turnOf(place);
  if (!turn && !mark) return photo;
  const upright = await change(photo, ...(turn ? [{ rotate: turn }] : []));
  if (!mark) return pathOf(upright.uri);
  const { width, height } = upright;
  const asTaken = turn ? { width: height, height: width } : { width, height };
  return pathOf(await layOver(upright, await mediaAddress(mark), markOnPhoto(asTaken, box, place)));
};

/** A smaller copy that fits into the given size and keeps its proportions. */
const shrink = async (path: string, limit: Size): Promise<string> => {
  const { uri, width, height } = await change(path);
  const wide = width / height > limit.width / limit.height;
  if (width <= limit.width && height <= limit.height) return pathOf(uri);
  return pathOf((await change(path, { resize: wide ? { width: limit.width } : { height: limit.height } })).uri);
};

/** A copy of a photo that is small enough to be sent from a building site. */
export const compressImage = (path: string): Promise<string> =>
  shrink(path, { width: longestSide, height: longestSide });

/** A small copy of a picture for lists. */
export const thumbnail = (path: string, width = 400, height = 400): Promise<string> => shrink(path, { width, height });

/** A picture that the user has chosen, the right way up. */
export const openPicture = async ({ path = '' }: PictureSource): Promise<OpenPicture> => {
  const { uri, width, height } = await change(path);
  return { url: uri, path: pathOf(uri), width, height };
};

/** The wanted part of an opened picture, as a file of its own. */
export const cutOut = async ({ path = '' }: OpenPicture, { x, y, width, height }: Part): Promise<string> =>
  pathOf((await change(path, { crop: { originX: x, originY: y, width, height } })).uri);
