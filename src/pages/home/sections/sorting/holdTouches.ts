import type { View } from 'react-native';

/** Keeps the page from scrolling during a drag. Phones do this themselves. */
export const holdTouches =
  (_isDragging: () => boolean) =>
  (_view: View | null): (() => void) | undefined =>
    undefined;
