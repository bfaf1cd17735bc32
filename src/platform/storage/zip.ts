import { moveAsync } from 'expo-file-system/legacy';
import { fileUri } from '../internal/storage/devicePaths';
import { wholeFolders } from '../internal/storage/wholeFolder';

/** The native side takes addresses of files as they are, without decoding them. */
const plainPath = (path: string) => decodeURIComponent(fileUri(path).slice('file://'.length));

/**
 * `unzip` unpacks an archive into a folder, which appears, or changes, only when everything is there; with
 * `liftSingleFolder` a folder that holds all the rest is left out. Look for such a folder with `hasFolder`, which also
 * finishes a change that was broken off.
 */
export const { unzip, hasFolder, removeFolder } = wholeFolders({
  extract: async (archive, folder) => {
    const native = await import('react-native-zip-archive');
    await native.unzip(plainPath(archive), plainPath(folder));
  },
  moveFolder: (from, to) => moveAsync({ from: fileUri(from), to: fileUri(to) }),
});
