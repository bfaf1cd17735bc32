import type { ReactElement } from 'react';
import { closeOverlay, isOverlayOpen, type OverlayOptions, openOverlay } from '../overlay';

/**
 * Shows views over the page, and answers with the key of each. One opened from another lies above it, and `close` takes
 * the upper one away.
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
