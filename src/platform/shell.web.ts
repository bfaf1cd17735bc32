import { t } from '#/core/i18n';
import { Unavailable } from './unavailable';

export type AppStateName = 'active' | 'inactive' | 'background';

const backListeners: (() => boolean)[] = [];

/** How far the last step through the history went. Browsers that do not tell are taken to have gone back by one. */
let lastStep = -1;

/** A step that a script has asked for, such as the navigator's when a page closes, is no step of the user. */
let byScript = false;

/** The step that takes a refused "back" back must not reach the pages either. */
let returning = false;

const watchScripts = () => {
  const go = history.go.bind(history);
  history.go = (distance) => {
    byScript = true;
    // A step beyond the end of the history is never taken.
    setTimeout(() => {
      byScript = false;
    }, 300);
    go(distance);
  };
};

const onPopState = (event: PopStateEvent) => {
  if (returning) event.stopImmediatePropagation();
  returning = false;
  if (byScript) {
    byScript = false;
    return;
  }
  if (lastStep >= 0) return;
  if ([...backListeners].reverse().some((listener) => listener())) {
    // The browser has gone back already: the pages must not see it, and the address returns.
    event.stopImmediatePropagation();
    returning = true;
    history.go(-lastStep);
  }
};

// Browsers call these listeners in the order in which they were added, so this one must be there before the navigator's.
if (typeof window !== 'undefined' && 'history' in window) {
  const { navigation } = window;
  navigation?.addEventListener('currententrychange', (event) => {
    if (event.navigationType === 'traverse') lastStep = (navigation.currentEntry?.index ?? 0) - event.from.index;
  });
  watchScripts();
  window.addEventListener('popstate', onPopState);
}

/** Hears the browser's back, the newest listener first; one that returns true ends the matter. The result ends it. */
export const onBack = (listener: () => boolean): (() => void) => {
  const entry = () => listener();
  backListeners.push(entry);
  return () => {
    const place = backListeners.indexOf(entry);
    if (place >= 0) backListeners.splice(place, 1);
  };
};

export const exitApp = async (): Promise<void> => {
  throw new Unavailable(t('请直接关闭浏览器页面'));
};

/** Desktops have nothing that could vibrate. */
export const vibrate = (): void => {
  navigator.vibrate?.(100);
};

/** Scripts see only part of the cookies; the server ends those of a login. */
export const clearCookies = async (): Promise<void> => {
  for (const cookie of document.cookie.split('; ')) {
    const name = cookie.split('=')[0];
    // biome-ignore lint/suspicious/noDocumentCookie: the newer cookie store is missing on plain http
    if (name) document.cookie = `${name}=; path=/; expires=Thu, 01 Jan 1970 00:00:00 GMT`;
  }
};

/** Web addresses open in a new tab, which cannot reach back into the client; "tel:" and the like in their application. */
export const openUrl = async (url: string): Promise<void> => {
  if (!/^(https?|blob|mailto|tel|sms):/i.test(url)) throw new Unavailable(t('无法打开该链接'));
  if (/^(https?|blob):/i.test(url)) window.open(url, '_blank', 'noopener');
  else window.location.assign(url);
};

/** Browsers do not tell. */
export const onScreenshot =
  (_listener: () => void): (() => void) =>
  () =>
    undefined;

export const onAppState = (listener: (state: AppStateName) => void): (() => void) => {
  const tell = () => listener(document.visibilityState === 'visible' ? 'active' : 'background');
  document.addEventListener('visibilitychange', tell);
  return () => document.removeEventListener('visibilitychange', tell);
};
