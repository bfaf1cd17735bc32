import { useLayoutEffect, useState } from 'react';

/**
 * Stores the heights of all elements that were ever rendered in a browser. `changed` is called after any of them has
 * changed.
 */
export function useHeights(changed: () => void) {
  const [state] = useState(() => {
    const heights = new Map<string, number>();
    const keys = new Map<Element, string>();
    const latest = { changed };
    // biome-ignore lint/style/noRestrictedGlobals: only used by the list for browsers
    const observer = new ResizeObserver((sizes) => {
      // Elements on hidden pages report a height of 0, so ignore them.
      const shown = sizes.filter(({ target }) => target.getClientRects().length > 0);
      for (const { target, contentRect } of shown) {
        const key = keys.get(target);
        if (key !== undefined) heights.set(key, contentRect.height);
      }
      if (shown.length) latest.changed();
    });
    /** Without a key, the height is not stored, but `changed` is still called. */
    const watch = (element: Element, key?: string) => {
      if (key !== undefined) keys.set(element, key);
      observer.observe(element);
      return () => {
        keys.delete(element);
        observer.unobserve(element);
      };
    };
    return { heights, watch, latest };
  });
  useLayoutEffect(() => {
    state.latest.changed = changed;
  });
  return state;
}
