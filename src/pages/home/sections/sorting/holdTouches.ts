import type { View } from 'react-native';

/** Keeps the page still under a finger that drags. Phones do so by themselves once a view follows the finger. */
export const holdTouches =
  (_isDragging: () => boolean) =>
  (_view: View | null): (() => void) | undefined =>
    undefined;
