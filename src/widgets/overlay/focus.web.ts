import type { View } from 'react-native';

/** Remembers what has the focus; the answer gives it back. */
export const rememberFocus = (): (() => void) => {
  const before = document.activeElement;
  return () => {
    if (before instanceof HTMLElement && before.isConnected) before.focus({ preventScroll: true });
  };
};

const focusable = 'a[href], button, input, textarea, select, [tabindex]:not([tabindex="-1"])';

/** Moves the focus into the dialog, keeps Tab inside and listens for Escape until the answer is called. */
export const holdFocus = (view: View, onEscape: () => void): (() => void) => {
  // A view of the browser's renderer is the page element itself.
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

/** What had the focus on each page when another was opened from it. */
const places = new WeakMap<HTMLElement, HTMLElement>();

/** Moves the focus into the page that has come to the top, back to where it was there. Ends with the answer. */
export const enterPage = (view: View): (() => void) => {
  const page = view as unknown as HTMLElement;
  const active = document.activeElement;
  if (!page.contains(active) && !active?.closest('[aria-modal]')) {
    const place = places.get(page);
    // A text field would open the keyboard of a tablet again.
    const isThere = place?.isConnected && !place.matches('input, textarea');
    (isThere ? place : page).focus({ preventScroll: true });
  }
  const remember = ({ target }: FocusEvent) => target instanceof HTMLElement && places.set(page, target);
  page.addEventListener('focusin', remember);
  return () => page.removeEventListener('focusin', remember);
};

const ring =
  // White inside, in the theme's colour outside: one of them stands out from every ground.
  ':where(:focus-visible){outline:2px solid var(--theme,#006bf1);outline-offset:2px}' +
  // In a text field the caret stands out, and the box around it has its own shape.
  ':where(:focus-visible:not(input,textarea)){box-shadow:0 0 0 2px #fff}' +
  // Pages and dialogs hold the focus only until the keyboard moves on.
  '[role=main],[role$=dialog],[role=menu]{outline:none;box-shadow:none}';

/** The renderer presses these with Enter alone, and the page would scroll. */
const choices = '[role=checkbox],[role=radio],[role=switch],[role=tab],[role=menuitem]';

const pressWithSpace = (event: KeyboardEvent) => {
  const { target, key } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(choices)) return;
  event.preventDefault();
  if (!event.repeat) target.click();
};

/** Draws a ring around whatever the keyboard has reached, and lets Space press it. Ends with the answer. */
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
