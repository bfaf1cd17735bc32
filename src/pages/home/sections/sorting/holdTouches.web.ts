import type { View } from 'react-native';

/** Keeps the page from scrolling during a drag. For browsers, the listener must exist from the first touch on. */
export const holdTouches =
  (isDragging: () => boolean) =>
  (view: View | null): (() => void) | undefined => {
    const element = view as unknown as HTMLElement | null;
    const hold = (event: TouchEvent) => {
      if (isDragging()) event.preventDefault();
    };
    // Otherwise dragging with a mouse would select text.
    if (element) element.style.userSelect = 'none';
    element?.addEventListener('touchmove', hold, { passive: false });
    return () => element?.removeEventListener('touchmove', hold);
  };
