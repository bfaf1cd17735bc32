type Wish = 'PORTRAIT' | 'LANDSCAPE' | 'any';

/**
 * Locks of the screen's orientation. Several pages may hold one at a time: the newest counts, and when its holder
 * releases it, the one before comes back.
 */
export const orientationWishes = (apply: (wish: Wish) => void) => {
  const wishes: { wish: Wish }[] = [];
  const hold = (wish: Wish) => (): (() => void) => {
    const held = { wish };
    wishes.push(held);
    apply(wish);
    return () => {
      const place = wishes.indexOf(held);
      if (place < 0) return;
      wishes.splice(place, 1);
      if (place === wishes.length) apply(wishes.at(-1)?.wish ?? 'any');
    };
  };
  return { lockPortrait: hold('PORTRAIT'), lockLandscape: hold('LANDSCAPE'), unlock: hold('any') };
};
