import { getContentUriAsync } from 'expo-file-system/legacy';
import { getApplicationIconAsync, startActivityAsync } from 'expo-intent-launcher';
import { shareAsync } from 'expo-sharing';
import { Linking } from 'react-native';
import { platformName } from '../client';
import { fileUri } from '../internal/storage/devicePaths';
import { system } from '../internal/system';
import { copyFile, folders } from '../storage/files';

const MAY_READ = 1;

/** The client keeps files under names of its own; other apps get to see the one that the user knows. */
const underOwnName = async (path: string, name: string): Promise<string> => {
  const own = name.replace(/[\\/]/g, '_');
  if (!own || path.endsWith(`/${own}`)) return path;
  const copy = `${folders.temp}/opened/${own}`;
  await copyFile(path.replace(/^file:\/\//, ''), copy);
  return copy;
};

/** Hands a file of the client to the application that the user has for its kind. */
export const openFile = async (path: string, mimeType: string, name = ''): Promise<void> => {
  const uri = fileUri(await underOwnName(path, name));
  if (platformName === 'ios') return shareAsync(uri, { mimeType });
  const data = await getContentUriAsync(uri);
  await startActivityAsync('android.intent.action.VIEW', { data, type: mimeType, flags: MAY_READ });
};

interface Start {
  /** Android only: what the application is to begin with, and what it is told. */
  activity?: string | null;
  extra?: Record<string, unknown>;
}

/** Extras of an intent are single values. */
const told = (extra: Record<string, unknown> = {}) =>
  Object.fromEntries(
    Object.entries(extra).map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : value]),
  );

/** Starts another application: by its address on iOS, by its package name on Android. False when it is not there. */
export const openApp = async (target: string, { activity = null, extra }: Start = {}): Promise<boolean> => {
  if (platformName !== 'ios') return system().openApp(target, activity, told(extra));
  return Linking.openURL(target).then(
    () => true,
    () => false,
  );
};

/** The build has to name those that are asked for: see `OTHER_APPS` in `app.config.ts`. */
export const canOpenApp = async (target: string): Promise<boolean> =>
  platformName === 'ios'
    ? Linking.canOpenURL(target)
    : getApplicationIconAsync(target).then(
        () => true,
        () => false,
      );
