import { Image } from 'react-native';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { closeOverlay, openOverlay } from '../overlay';
import type { Size } from './containedSize';
import { type EditMode, PhotoEditor } from './PhotoEditor';

const sizeOf = (url: string) =>
  new Promise<Size>((resolve, reject) => Image.getSize(url, (width, height) => resolve({ width, height }), reject));

interface Options {
  filePath: string;
  mode?: EditMode;
  /** Called before the user leaves without the photo. It calls `leave` if the user confirms. */
  askToLeave?: (leave: () => void) => void;
}

/** Lets the user draw and write on a photo. Returns the path of the new photo, or undefined if the user leaves. */
export const toEditPhotoV1 = async ({
  filePath,
  mode = 'pencil',
  askToLeave,
}: Options): Promise<string | undefined> => {
  const url = await mediaAddress(filePath);
  const photo = await sizeOf(url);
  return new Promise((resolve) => {
    const onDone = (path: string) => {
      resolve(path);
      closeOverlay(key);
    };
    const close = () => closeOverlay(key);
    const onLeave = askToLeave ? () => askToLeave(close) : close;
    const key = openOverlay(
      <PhotoEditor path={filePath} {...{ url, photo, mode, onDone, onLeave }} />,
      // Has no effect if the promise is already resolved with a photo.
      { position: 'fill', modal: true, onBack: onLeave, onClose: () => resolve(undefined) },
    );
  });
};
