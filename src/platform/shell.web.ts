import { t } from '#/core/i18n';
import { Unavailable } from './unavailable';

export type AppStateName = 'active' | 'inactive' | 'background';

const backListeners: (() => boolean)[] = [];

/** Distance of the latest step through the history. For browsers that do not report it, assume one step back. */
let lastStep = -1;

/** Set while a script navigates, for example when a page closes. Such a step is not the user's. */
let byScript = false;

/** Set while a refused "back" is being undone. The pages must not see that step either. */
let returning = false;

let openPages = 0;

/** Set while the browser leaves out the entries of closed pages. */
let skipping = false;

/** The navigator reports how many pages are open, before it writes the history. */
export const countOpenPages = (count: number): void => {
  openPages = count;
};

const watchScripts = () => {
  for (const name of ['pushState', 'replaceState'] as const) {
    const write = history[name].bind(history);
    history[name] = (state, ...rest) => write({ ...state, openPages }, ...rest);
  }
  const go = history.go.bind(history);
  history.go = (distance) => {
    byScript = true;
    // A step beyond the end of the history triggers no event, so reset the flag after a while.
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
  if (!skipping && [...backListeners].reverse().some((listener) => listener())) {
    // The browser has already gone back. Hide that from the pages and restore the address.
    event.stopImmediatePropagation();
    returning = true;
    history.go(-lastStep);
    return;
  }
  // If several pages close at once, the navigator goes back by one entry at most. The others would open them again.
  skipping = !!window.navigation && openPages > 1 && event.state?.openPages >= openPages;
  if (skipping) {
    event.stopImmediatePropagation();
    history.back();
  }
};

// Browsers call these listeners in order of registration, so this one has to be registered before the navigator's.
if (typeof window !== 'undefined' && 'history' in window) {
  const { navigation } = window;
  navigation?.addEventListener('currententrychange', (event) => {
    if (event.navigationType === 'traverse') lastStep = (navigation.currentEntry?.index ?? 0) - event.from.index;
  });
  watchScripts();
  window.addEventListener('popstate', onPopState);
}

/** Calls `listener` on the browser's back, newest first, until one returns true. The result ends it. */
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

/** Desktops cannot vibrate. */
export const vibrate = (): void => {
  navigator.vibrate?.(100);
};

/** Scripts can delete only some of the cookies. The server ends those of a login. */
export const clearCookies = async (): Promise<void> => {
  for (const cookie of document.cookie.split('; ')) {
    const name = cookie.split('=')[0];
    // biome-ignore lint/suspicious/noDocumentCookie: the newer cookie store is missing on plain http
    if (name) document.cookie = `${name}=; path=/; expires=Thu, 01 Jan 1970 00:00:00 GMT`;
  }
};

/** Opens web addresses in a new tab without access to the client, and others, such as "tel:", in their application. */
export const openUrl = async (url: string): Promise<void> => {
  if (!/^(https?|blob|mailto|tel|sms):/i.test(url)) throw new Unavailable(t('无法打开该链接'));
  if (/^(https?|blob):/i.test(url)) window.open(url, '_blank', 'noopener');
  else window.location.assign(url);
};

/** Browsers do not report screenshots. */
export const onScreenshot =
  (_listener: () => void): (() => void) =>
  () =>
    undefined;

export const onAppState = (listener: (state: AppStateName) => void): (() => void) => {
  const report = () => listener(document.visibilityState === 'visible' ? 'active' : 'background');
  document.addEventListener('visibilitychange', report);
  return () => document.removeEventListener('visibilitychange', report);
};
