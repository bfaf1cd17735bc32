import { use, useEffect } from 'react';
import { onBack } from '#/platform/shell';
import { useLatest } from '#/platform/useLatest';
import { InSight } from './inSight';

/**
 * Handles the back key while the page is on top and the tab around the view is visible. If `press` returns true,
 * nothing else handles the key.
 */
export function useBackKey(page: { isFocused?(): boolean }, press: () => boolean): void {
  const latest = useLatest(press);
  const isInSight = use(InSight);
  useEffect(
    () => (isInSight ? onBack(() => (page.isFocused?.() ?? false) && latest.current()) : undefined),
    [page, isInSight],
  );
}
