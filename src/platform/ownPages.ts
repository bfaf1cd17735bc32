import { Asset } from 'expo-asset';
import { exists, pathOf, unlink } from './storage/files';
import { hasFolder, unzip } from './storage/zip';

/** Unpacks the client's own web pages, which come with the app, into a subfolder of `place`. Deletes older ones. */
export const unpackOwnPages = async (place: string): Promise<string | undefined> => {
  const archive = Asset.fromModule(require('../../dist/ownPages.zip'));
  const folder = `${place}/${archive.hash}`;
  if (await hasFolder(folder)) return folder;
  if (await exists(place)) await unlink(place);
  const { localUri } = await archive.downloadAsync();
  await unzip(pathOf(localUri ?? ''), folder);
  return folder;
};
