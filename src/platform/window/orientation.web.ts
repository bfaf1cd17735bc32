import { orientationWishes } from '../internal/orientationWishes';

const locks = { PORTRAIT: 'portrait', LANDSCAPE: 'landscape', any: 'any' };

/** Each returns a function that gives the lock back. Browsers lock full-screen pages of phones only; others keep the
 * shape of their window, which the layout follows anyway. */
export const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => {
  const screen = globalThis.screen?.orientation as { lock?: (type: string) => Promise<void> } | undefined;
  screen?.lock?.(locks[wish]).catch((error) => console.debug('The browser keeps its orientation', error));
});
