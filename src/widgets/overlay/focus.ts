import { AccessibilityInfo, type View } from 'react-native';

/** Remembers what has the focus; the answer gives it back. Phones do that by themselves. */
export const rememberFocus = (): (() => void) => () => undefined;

/** Moves the screen reader into the dialog. A phone's Escape is the back key, which the overlay hears anyway. */
export const holdFocus = (view: View, _onEscape: () => void): (() => void) => {
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
  return () => undefined;
};

/** Phones keep the place of the screen reader by themselves. */
export const enterPage =
  (_view: View): (() => void) =>
  () =>
    undefined;

/** Phones draw the focus of a keyboard, and press with it, by themselves. */
export const serveKeyboard = (): (() => void) => () => undefined;
