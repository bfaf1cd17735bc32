import { addScreenshotListener } from 'expo-screen-capture';
import {
  AppState,
  BackHandler,
  Linking,
  Platform,
  type TurboModule,
  TurboModuleRegistry,
  Vibration,
} from 'react-native';
import { t } from '#/core/i18n';
import { system } from './internal/system';
import { Unavailable } from './unavailable';

export type AppStateName = 'active' | 'inactive' | 'background';

/** Calls `listener` on the back key, newest first, until one returns true. The result ends it. */
export const onBack = (listener: () => boolean): (() => void) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
};

/** Only browsers have a history that must follow the pages. */
export const countOpenPages = (_count: number): void => undefined;

export const exitApp = async (): Promise<void> => {
  if (Platform.OS !== 'android') throw new Unavailable(t('请手动关闭应用'));
  BackHandler.exitApp();
};

export const vibrate = (): void => Vibration.vibrate(100);

interface CookieStore extends TurboModule {
  clearCookies(done: (any: boolean) => void): void;
}

/** Clears the cookies of requests and of web pages. iOS stores the two separately. */
export const clearCookies = async (): Promise<void> => {
  const store = TurboModuleRegistry.getEnforcing<CookieStore>('Networking');
  await new Promise<void>((resolve) => store.clearCookies(() => resolve()));
  if (Platform.OS === 'ios') await system().clearWebCookies();
};

/**
 * Opens a URL in the application that the system has for it. Does not check first whether there is one: systems answer
 * no for every URL scheme that the build does not list.
 */
export const openUrl = async (url: string): Promise<void> => {
  try {
    await Linking.openURL(url);
  } catch (cause) {
    throw Object.assign(new Unavailable(t('无法打开该链接')), { cause });
  }
};

export const onScreenshot = (listener: () => void): (() => void) => {
  const subscription = addScreenshotListener(listener);
  return () => subscription.remove();
};

export const onAppState = (listener: (state: AppStateName) => void): (() => void) => {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active' || state === 'inactive' || state === 'background') listener(state);
  });
  return () => subscription.remove();
};
