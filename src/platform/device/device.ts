/*
 * Reads the app's identity and the phone's model from the native modules. Where the system gives
 * null, the value is an empty string.
 */
import { applicationId, applicationName, nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { brand as deviceBrand, modelName, osVersion } from 'expo-device';
import { platformName } from '../client';

interface AppInfo {
  name: string;
  version: string;
  build: string;
  /** The application's id in the app stores. */
  id: string;
  /**
   * Without a system version this is only the platform's name, as `trim` drops the space.
   */
  system: string;
}

export const appInfo = (): AppInfo => ({
  name: applicationName ?? '',
  version: nativeApplicationVersion ?? '',
  build: nativeBuildVersion ?? '',
  id: applicationId ?? '',
  system: `${platformName} ${osVersion ?? ''}`.trim(),
});

export const brand: string = deviceBrand ?? '';
export const model: string = modelName ?? '';
