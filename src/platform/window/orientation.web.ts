import { type Orientation, orientationWishes } from '../internal/orientationWishes';

export type { Orientation } from '../internal/orientationWishes';

const locks = { PORTRAIT: 'portrait', LANDSCAPE: 'landscape', any: 'any' };

/** Each returns a function that gives the lock back. Browsers lock full-screen pages of phones only; others keep the
 * shape of their window, which the layout follows anyway. */
export const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => {
  const screen = globalThis.screen?.orientation as { lock?: (type: string) => Promise<void> } | undefined;
  screen?.lock?.(locks[wish]).catch((error) => console.debug('The browser keeps its orientation', error));
});

export const onChange = (listener: (orientation: Orientation) => void): (() => void) => {
  const sideways = window.matchMedia('(orientation: landscape)');
  const tell = () => listener(sideways.matches ? 'LANDSCAPE' : 'PORTRAIT');
  sideways.addEventListener('change', tell);
  return () => sideways.removeEventListener('change', tell);
};
