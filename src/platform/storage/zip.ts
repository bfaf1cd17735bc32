import { moveAsync } from 'expo-file-system/legacy';
import { fileUri } from '../internal/storage/devicePaths';
import { wholeFolders } from '../internal/storage/wholeFolder';

/** The native module expects plain paths and does not decode them. */
const plainPath = (path: string) => decodeURIComponent(fileUri(path).slice('file://'.length));

/**
 * `unzip` unpacks an archive into a folder, which is created or replaced only when everything is complete.
 * `liftSingleFolder` leaves out a folder that contains everything else. Use `hasFolder` to look for the folder, because
 * it also finishes an interrupted replacement.
 */
export const { unzip, hasFolder, removeFolder } = wholeFolders({
  extract: async (archive, folder) => {
    const native = await import('react-native-zip-archive');
    await native.unzip(plainPath(archive), plainPath(folder));
  },
  moveFolder: (from, to) => moveAsync({ from: fileUri(from), to: fileUri(to) }),
});
