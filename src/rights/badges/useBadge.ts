/*
 * Keeps a view's badge in step with the cached counts: it reads them once when the key is set and
 * then follows each change event until the key changes or the view goes.
 */
import { useEffect, useState } from 'react';
import { on } from '#/platform/events';
import { BADGES_CHANGED, type BadgeEntry, type BadgeMap, readBadges } from './cachedBadges';

interface ShownBadge {
  count: number;
  type: string;
}

const nothing: ShownBadge = { count: 0, type: 'capsule' };

const nextBadge = (shown: ShownBadge, entry?: BadgeEntry): ShownBadge => {
  if (entry?.platForm === 'web') return shown;
  // Text "12" gives 12; missing data or text that is no number gives 0.
  const count = Number(entry?.data) || 0;
  // The same object makes React skip the render.
  return count === shown.count ? shown : { count, type: entry?.type ?? 'capsule' };
};

/** Returns the current count for a badge key. Without a key it is always 0. */
export const useBadge = (key?: string | null): ShownBadge => {
  const [shown, setShown] = useState(nothing);
  useEffect(() => {
    if (!key) return;
    const show = (badges: BadgeMap) => setShown((before) => nextBadge(before, badges[key]));
    show(readBadges());
    const end = on(BADGES_CHANGED, show);
    return () => {
      end();
      setShown(nothing);
    };
  }, [key]);
  return shown;
};
