import { type Action, manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { type MarkPlace, markOnPhoto, type Size, turnOf } from '../internal/media/markPlace';
import type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';
import { drawOver } from '../internal/media/pictureJobs';
import { longestSide } from '../internal/media/pictureSize';
import { namesOf } from '../internal/storage/filePaths';
import { mediaAddress } from './mediaAddress';

export type { MarkPlace, Size } from '../internal/media/markPlace';
export type { OpenPicture, Part, PictureSource } from '../internal/media/openPicture';

const pathOf = (uri: string) => `/${namesOf(uri).join('/')}`;

const change = async (path: string, ...actions: Action[]) =>
  manipulateAsync(await mediaAddress(path), actions, { format: SaveFormat.JPEG, compress: 0.9 });

/**
 * Returns a new photo with the mark drawn where the preview showed it. Without a mark, the photo is only rotated. Pages
 * that call this have to mount a `PhotoCompositor`.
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
  return pathOf(await drawOver(upright, await mediaAddress(mark), markOnPhoto(asTaken, box, place)));
};

/** Returns a copy that fits into the given size and keeps its proportions. */
const shrink = async (path: string, limit: Size): Promise<string> => {
  const { uri, width, height } = await change(path);
  const wide = width / height > limit.width / limit.height;
  if (width <= limit.width && height <= limit.height) return pathOf(uri);
  return pathOf((await change(path, { resize: wide ? { width: limit.width } : { height: limit.height } })).uri);
};

/** Returns a copy of a photo that is small enough to upload from a building site. */
export const compressImage = (path: string): Promise<string> =>
  shrink(path, { width: longestSide, height: longestSide });

/** Returns a small copy of a picture for lists. */
export const thumbnail = (path: string, width = 400, height = 400): Promise<string> => shrink(path, { width, height });

/** Opens a picture that the user has chosen, and rotates it upright. */
export const openPicture = async ({ path = '' }: PictureSource): Promise<OpenPicture> => {
  const { uri, width, height } = await change(path);
  return { url: uri, path: pathOf(uri), width, height };
};

/** Saves a part of an opened picture as a new file. */
export const cutOut = async ({ path = '' }: OpenPicture, { x, y, width, height }: Part): Promise<string> =>
  pathOf((await change(path, { crop: { originX: x, originY: y, width, height } })).uri);
