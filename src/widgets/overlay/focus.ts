import { AccessibilityInfo, type View } from 'react-native';

/** Stores the focus and returns a function that restores it. Phones do that themselves. */
export const rememberFocus = (): (() => void) => () => undefined;

/**
 * Moves the screen reader into the dialog. Phones need no Escape key, since the overlay already handles the back key.
 */
export const trapFocus = (view: View, _onEscape: () => void): (() => void) => {
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
  return () => undefined;
};

/** Phones restore the position of the screen reader themselves. */
export const enterPage =
  (_view: View): (() => void) =>
  () =>
    undefined;

/** Phones show the keyboard focus and handle key presses themselves. */
export const serveKeyboard = (): (() => void) => () => undefined;
