import type { BadgeMap } from '#/rights/badges';

/** Adds up the counters, using the whole number at the start of each. Those for the web client only are omitted. */
export const sumBadges = (badges: BadgeMap, keys: string[]): number =>
  keys.reduce((sum, key) => {
    const { data = 0, platForm } = badges[key] ?? {};
    return platForm === 'web' ? sum : sum + Number.parseInt(`0${data}`, 10);
  }, 0);
