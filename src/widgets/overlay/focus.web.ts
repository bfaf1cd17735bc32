import type { View } from 'react-native';

/** Stores the focus and returns a function that restores it. */
export const rememberFocus = (): (() => void) => {
  const before = document.activeElement;
  return () => {
    if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
  };
};

const focusable = 'a[href], button, input, textarea, select, [tabindex]:not([tabindex="-1"])';

/** Moves the focus into the dialog, keeps the Tab key inside and handles Escape. Call the returned function to stop. */
export const trapFocus = (view: View, onEscape: () => void): (() => void) => {
  // In browsers, a view is its DOM element.
  const box = view as unknown as HTMLElement;
  if (!box.contains(document.activeElement)) box.focus({ preventScroll: true });

  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.isComposing) {
      event.preventDefault();
      event.stopPropagation();
      onEscape();
    }
    if (event.key !== 'Tab') return;
    const stops = [...box.querySelectorAll<HTMLElement>(focusable)].filter(
      (stop) => stop.offsetParent !== null && !stop.matches(':disabled, [aria-disabled="true"]'),
    );
    const active = document.activeElement;
    const leaving = event.shiftKey ? active === stops[0] || active === box : active === stops.at(-1);
    if (!leaving && box.contains(active)) return;
    event.preventDefault();
    (event.shiftKey ? stops.at(-1) : stops[0])?.focus();
  };
  document.addEventListener('keydown', onKey, true);
  return () => document.removeEventListener('keydown', onKey, true);
};

/** The element that had the focus on each page when another page was opened. */
const places = new WeakMap<HTMLElement, HTMLElement>();

/**
 * Moves the focus into the page that is now on top, to the element that had it before. Call the returned function to
 * stop.
 */
export const enterPage = (view: View): (() => void) => {
  const page = view as unknown as HTMLElement;
  const active = document.activeElement;
  if (!page.contains(active) && !active?.closest('[aria-modal]')) {
    const place = places.get(page);
    // Focusing a text field would open the keyboard of a tablet again.
    const isThere = place?.isConnected && !place.matches('input, textarea');
    (isThere ? place : page).focus({ preventScroll: true });
  }
  const remember = ({ target }: FocusEvent) => target instanceof HTMLElement && places.set(page, target);
  page.addEventListener('focusin', remember);
  return () => page.removeEventListener('focusin', remember);
};

const ring =
  // White inside and in the theme's colour outside, so that one of them is visible on any background.
  ':where(:focus-visible){outline:2px solid var(--theme,#006bf1);outline-offset:2px}' +
  // Text fields are excluded: their caret shows the focus, and their boxes have different shapes.
  ':where(:focus-visible:not(input,textarea)){box-shadow:0 0 0 2px #fff}' +
  // Pages and dialogs have the focus only until the user presses a key, so they show none.
  '[role=main],[role$=dialog],[role=menu]{outline:none;box-shadow:none}';

/** React Native Web handles only Enter for these roles, and Space would scroll the page. */
const choices = '[role=checkbox],[role=radio],[role=switch],[role=tab],[role=menuitem]';

const pressWithSpace = (event: KeyboardEvent) => {
  const { target, key } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(choices)) return;
  event.preventDefault();
  if (!event.repeat) target.click();
};

/** Shows the keyboard focus and lets the Space key press these elements. Call the returned function to stop. */
export const serveKeyboard = (): (() => void) => {
  const style = document.createElement('style');
  style.textContent = ring;
  document.head.append(style);
  document.addEventListener('keydown', pressWithSpace);
  return () => {
    style.remove();
    document.removeEventListener('keydown', pressWithSpace);
  };
};
