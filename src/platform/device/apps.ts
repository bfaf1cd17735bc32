import { getContentUriAsync } from 'expo-file-system/legacy';
import { getApplicationIconAsync, startActivityAsync } from 'expo-intent-launcher';
import { shareAsync } from 'expo-sharing';
import { Linking } from 'react-native';
import { platformName } from '../client';
import { fileUri } from '../internal/storage/devicePaths';
import { system } from '../internal/system';
import { copyFile, folders } from '../storage/files';

const MAY_READ = 1;

/** The client stores files under generated names. This copy has the name that the user knows, for other apps to see. */
const copyWithOriginalName = async (path: string, name: string): Promise<string> => {
  const own = name.replace(/[\\/]/g, '_');
  if (!own || path.endsWith(`/${own}`)) return path;
  const copy = `${folders.temp}/opened/${own}`;
  await copyFile(path.replace(/^file:\/\//, ''), copy);
  return copy;
};

/** Opens one of the client's files in the application that the user has for its type. */
export const openFile = async (path: string, mimeType: string, name = ''): Promise<void> => {
  const uri = fileUri(await copyWithOriginalName(path, name));
  if (platformName === 'ios') return shareAsync(uri, { mimeType });
  const data = await getContentUriAsync(uri);
  await startActivityAsync('android.intent.action.VIEW', { data, type: mimeType, flags: MAY_READ });
};

interface Start {
  /** Android only: the activity to start, and the extras of its intent. */
  activity?: string | null;
  extra?: Record<string, unknown>;
}

/** Extras of an intent are single values, so objects are passed as JSON. */
const asExtras = (extra: Record<string, unknown> = {}) =>
  Object.fromEntries(
    Object.entries(extra).map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : value]),
  );

/** Starts another application: by its URL on iOS, by its package name on Android. Returns false if it is missing. */
export const openApp = async (target: string, { activity = null, extra }: Start = {}): Promise<boolean> => {
  if (platformName !== 'ios') return system().openApp(target, activity, asExtras(extra));
  return Linking.openURL(target).then(
    () => true,
    () => false,
  );
};

/** Both systems answer only for applications that the build lists: see `OTHER_APPS` in `app.config.ts`. */
export const canOpenApp = async (target: string): Promise<boolean> =>
  platformName === 'ios'
    ? Linking.canOpenURL(target)
    : getApplicationIconAsync(target).then(
        () => true,
        () => false,
      );
