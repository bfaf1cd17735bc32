import { getContentUriAsync } from 'expo-file-system/legacy';
import { getApplicationIconAsync, openApplication, startActivityAsync } from 'expo-intent-launcher';
import { shareAsync } from 'expo-sharing';
import { Linking } from 'react-native';
import { platformName } from './client';
import { fileUri } from './internal/devicePaths';

const MAY_READ = 1;

/** Hands a file of the client to the application that the user has for its kind. */
export const openFile = async (path: string, mimeType: string): Promise<void> => {
  const uri = fileUri(path);
  if (platformName === 'ios') return shareAsync(uri, { mimeType });
  const data = await getContentUriAsync(uri);
  await startActivityAsync('android.intent.action.VIEW', { data, type: mimeType, flags: MAY_READ });
};

interface Start {
  /** Android only: what the application is to begin with, and what it is told. */
  activity?: string;
  extra?: Record<string, unknown>;
}

/** Starts another application: by its address on iOS, by its package name on Android. */
export const openApp = async (target: string, { activity, extra }: Start = {}): Promise<void> => {
  if (platformName === 'ios') await Linking.openURL(target);
  else if (!activity) openApplication(target);
  else {
    const action = 'android.intent.action.MAIN';
    await startActivityAsync(action, { packageName: target, className: activity, extra });
  }
};

export const canOpenApp = async (target: string): Promise<boolean> =>
  platformName === 'ios'
    ? Linking.canOpenURL(target)
    : getApplicationIconAsync(target).then(
        () => true,
        () => false,
      );
