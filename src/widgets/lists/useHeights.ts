import { useLayoutEffect, useState } from 'react';

/** Keeps the heights of all elements that were ever drawn in a browser; `changed` runs after some have changed. */
export function useHeights(changed: () => void) {
  const [state] = useState(() => {
    const heights = new Map<string, number>();
    const keys = new Map<Element, string>();
    const latest = { changed };
    // biome-ignore lint/style/noRestrictedGlobals: only the browsers' list measures itself
    const observer = new ResizeObserver((sizes) => {
      // On pages that are out of sight everything has lost its height.
      const shown = sizes.filter(({ target }) => target.getClientRects().length > 0);
      for (const { target, contentRect } of shown) {
        const key = keys.get(target);
        if (key !== undefined) heights.set(key, contentRect.height);
      }
      if (shown.length) latest.changed();
    });
    /** Without a key the element's changes are only told. */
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
