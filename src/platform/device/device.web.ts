import Constants from 'expo-constants';

interface AppInfo {
  name: string;
  version: string;
  build: string;
  /** The application's id in the app stores. */
  id: string;
  system: string;
}

const agent = globalThis.navigator?.userAgent ?? '';

export const appInfo = (): AppInfo => ({
  name: Constants.expoConfig?.name ?? '',
  version: Constants.expoConfig?.version ?? '',
  build: '',
  id: '',
  system: agent,
});

/** Browsers do not reveal the device's brand and model. */
export const brand: string = '';
export const model: string = '';
