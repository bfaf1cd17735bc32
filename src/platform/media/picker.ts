import { getDocumentAsync } from 'expo-document-picker';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
  VideoExportPreset,
} from 'expo-image-picker';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { request } from '../device/permissions';
import { emptyFile, type OnLeftOut, type PickedFile, type PickKind, usable } from '../internal/media/pickedFile';
import { hash, pathOf, stat } from '../storage/files';
import { Unavailable } from '../unavailable';

export type { PickedFile, PickKind } from '../internal/media/pickedFile';

const fromPath = async (uri: string, name?: string | null): Promise<PickedFile> => {
  const path = pathOf(uri);
  const { name: ownName, size } = await stat(path);
  return { name: name || ownName, length: size, path, md5: await hash(path), url: uri };
};

const fromAssets = ({ assets }: ImagePickerResult) =>
  Promise.all((assets ?? []).map(({ uri, fileName }: ImagePickerAsset) => fromPath(uri, fileName)));

/** By default, iPhones return photos and videos in formats that few other devices can show. */
const forEverybody = {
  preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
  videoExportPreset: VideoExportPreset.H264_1920x1080,
};

/** Lets the user choose files of the device. Returns none if the user cancels. */
export const pickFiles = async (kind: PickKind, max: number, onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  const allowsMultipleSelection = max > 1;
  if (kind !== 'all') {
    return fromAssets(
      await launchImageLibraryAsync({
        mediaTypes: kind === 'image' ? 'images' : 'videos',
        allowsMultipleSelection,
        selectionLimit: max,
        orderedSelection: true,
        quality: 1,
        ...forEverybody,
      }),
    );
  }
  const { assets } = await getDocumentAsync({ multiple: allowsMultipleSelection });
  const files = await Promise.all((assets ?? []).map(({ uri, name }) => fromPath(uri, name)));
  return usable(files, ({ name, length }) => (length ? undefined : emptyFile(name)), onLeftOut);
};

/** iPhones return the photo while the camera is still closing, and cannot open another one until it has closed. */
const CLOSING = 1000;

/**
 * Takes photos or videos with the system's camera, which takes one at a time. It opens again until there are `max` or
 * the user closes it.
 */
export const capture = async (kind: 'image' | 'video', max = 1, _onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  if (!(await request('camera', { ask: requestCameraPermissionsAsync })))
    throw new Unavailable(t('无法使用相机，您允许后才可以使用本功能。'));
  const taken: PickedFile[] = [];
  let isLeft = false;
  const mediaTypes = kind === 'image' ? 'images' : 'videos';
  while (taken.length < max && !isLeft) {
    if (taken.length && platformName === 'ios') await new Promise((done) => setTimeout(done, CLOSING));
    const last = launchCameraAsync({ mediaTypes, quality: 1, ...forEverybody }).then(fromAssets);
    const files = await last.catch((error: unknown) => {
      if (!taken.length) throw error;
      console.warn('The camera did not open again', error);
      return [];
    });
    taken.push(...files);
    isLeft = !files.length;
  }
  return taken;
};

/** Returns what the user chose or took while Android had ended the client to free memory. */
export const interruptedChoice = async (): Promise<PickedFile[]> => {
  const result = await getPendingResultAsync();
  return result && 'assets' in result ? fromAssets(result) : [];
};
