import type { View } from 'react-native';

/** Browsers scroll the page along with a finger unless each of its moves is held back, from the very first touch on. */
export const holdTouches =
  (isDragging: () => boolean) =>
  (view: View | null): (() => void) | undefined => {
    const element = view as unknown as HTMLElement | null;
    const hold = (event: TouchEvent) => {
      if (isDragging()) event.preventDefault();
    };
    // A mouse that drags would mark the texts that it passes.
    if (element) element.style.userSelect = 'none';
    element?.addEventListener('touchmove', hold, { passive: false });
    return () => element?.removeEventListener('touchmove', hold);
  };
