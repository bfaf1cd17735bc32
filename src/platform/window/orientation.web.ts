import { orientationWishes } from '../internal/orientationWishes';

const locks = { PORTRAIT: 'portrait', LANDSCAPE: 'landscape', any: 'any' };

/** Each returns a function that releases the lock. Browsers lock only full-screen pages on phones. */
export const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => {
  const screen = globalThis.screen?.orientation as { lock?: (type: string) => Promise<void> } | undefined;
  screen?.lock?.(locks[wish]).catch((error) => console.debug('The browser keeps its orientation', error));
});
