import { getDocumentAsync } from 'expo-document-picker';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
} from 'expo-image-picker';
import { t } from '#/core/i18n';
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

/** Lets the user choose files of the device; none when he leaves without a choice. */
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
        // iPhones keep photos in a form that browsers cannot show.
        preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
      }),
    );
  }
  const { assets } = await getDocumentAsync({ multiple: allowsMultipleSelection });
  const files = await Promise.all((assets ?? []).map(({ uri, name }) => fromPath(uri, name)));
  return usable(files, ({ name, length }) => (length ? undefined : emptyFile(name)), onLeftOut);
};

/**
 * Takes photos or videos with the system's camera; none when the user leaves it. That camera takes one at a time, so for
 * more it opens again until there are `max` or the user leaves it.
 */
export const capture = async (kind: 'image' | 'video', max = 1, _onLeftOut?: OnLeftOut): Promise<PickedFile[]> => {
  if (!(await requestCameraPermissionsAsync()).granted)
    throw new Unavailable(t('无法使用相机，您允许后才可以使用本功能。'));
  const taken: PickedFile[] = [];
  let isLeft = false;
  while (taken.length < max && !isLeft) {
    const last = launchCameraAsync({ mediaTypes: kind === 'image' ? 'images' : 'videos', quality: 1 }).then(fromAssets);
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

/** What the user has chosen or taken after Android had ended the client to make room for it. */
export const lostChoice = async (): Promise<PickedFile[]> => {
  const result = await getPendingResultAsync();
  return result && 'assets' in result ? fromAssets(result) : [];
};
