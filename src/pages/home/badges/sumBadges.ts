import type { BadgeMap } from '#/rights/badges';

/** The whole number at the start of each count; counts for the web client alone are left out. */
export const sumBadges = (badges: BadgeMap, keys: string[]): number =>
  keys.reduce((sum, key) => {
    const { data = 0, platForm } = badges[key] ?? {};
    return platForm === 'web' ? sum : sum + Number.parseInt(`0${data}`, 10);
  }, 0);
