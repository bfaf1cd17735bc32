import { cacheDirectory, documentDirectory } from 'expo-file-system/legacy';
import { type Folders, pathOf } from './filePaths';

const documents = pathOf(documentDirectory ?? '');
const caches = pathOf(cacheDirectory ?? '');

export const folders: Folders = {
  documents,
  caches,
  library: `${documents}/library`,
  temp: `${caches}/temp`,
  external: `${documents}/external`,
};

/**
 * iOS moves the app's data with every update, so stored paths have to be mapped to the current folder. Paths of files
 * that come with the app are not: they begin with "Bundle/Application".
 */
const CONTAINER = /^.*\/Data\/Application\/[^/]+/;
const container = CONTAINER.exec(documents)?.[0];

/** Returns the URI of a path on this device. Apps may not write to "/sdcard", so it is mapped to the app's folder. */
export const fileUri = (path: string): string => {
  const plain = pathOf(path).replace(/^\/sdcard(?=\/|$)/, () => folders.external);
  const current = container ? plain.replace(CONTAINER, () => container) : plain;
  return `file://${current.split('/').map(encodeURIComponent).join('/')}`;
};
