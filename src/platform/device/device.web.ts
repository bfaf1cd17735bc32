import Constants from 'expo-constants';

interface AppInfo {
  name: string;
  version: string;
  build: string;
  /** The application's id in the stores. */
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

/** The maker and the model behind a browser are not told. */
export const brand: string = '';
export const model: string = '';
