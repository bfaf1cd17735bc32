import { scanFromURLAsync } from 'expo-camera';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import type { CodePicture } from '../internal/media/codePicture';
import { namesOf } from '../internal/storage/filePaths';
import type { PickedFile } from './picker';

export type { CodePicture } from '../internal/media/codePicture';

/** Returns the text of the QR code in a chosen picture, with a copy of the picture that is small enough to upload. */
export const readCodePicture = async ({ url }: PickedFile, side: number): Promise<CodePicture | undefined> => {
  const [code] = await scanFromURLAsync(url, ['qr']);
  if (!code) return undefined;
  const { uri, width, height } = await manipulateAsync(url, [{ resize: { width: side } }], {
    format: SaveFormat.JPEG,
    compress: 0.9,
  });
  return { text: code.data, photo: { path: `/${namesOf(uri).join('/')}`, width, height } };
};
