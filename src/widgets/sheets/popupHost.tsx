import type { ReactElement } from 'react';
import { closeOverlay, isOverlayOpen, type OverlayOptions, openOverlay } from '../overlay';

/**
 * Shows views over the page and returns the key of each. A view opened from another one is placed above it, and `close`
 * closes the upper one.
 */
export const popupHost = (options: OverlayOptions, frame: (view: ReactElement) => ReactElement = (view) => view) => {
  let keys: string[] = [];
  const close = (): void => {
    keys = keys.filter(isOverlayOpen);
    const key = keys.pop();
    if (key !== undefined) closeOverlay(key);
  };
  const show = (view: ReactElement, label?: string): string => {
    const key = openOverlay(frame(view), { ...options, label });
    keys.push(key);
    return key;
  };
  return { show, close };
};
