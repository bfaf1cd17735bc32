import { SharedSlot } from './sharedSlot';

type Wish = 'PORTRAIT' | 'LANDSCAPE' | 'any';

/** Locks of the screen's orientation. Several pages may hold one at the same time, and the newest applies. */
export const orientationWishes = (apply: (wish: Wish) => void) => {
  const wishes = new SharedSlot<Wish>((newest = 'any') => apply(newest));
  const hold = (wish: Wish) => () => wishes.hold(wish);
  return { lockPortrait: hold('PORTRAIT'), lockLandscape: hold('LANDSCAPE'), unlock: hold('any') };
};
