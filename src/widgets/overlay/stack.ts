import type { ReactElement } from 'react';
import { rememberFocus } from './focus';

export type OverlayPosition = 'center' | 'top' | 'bottom' | 'right' | 'fill';

export interface OverlayOptions {
  /** A tap beside the element does not close it. Back and Escape always do. */
  modal?: boolean;
  /** How dark the page behind becomes, from 0 to 1. */
  backdropOpacity?: number;
  position?: OverlayPosition;
  /** Presses beside the element reach the page below. */
  passThrough?: boolean;
  /** It only says that what lies below is busy. */
  isBusy?: boolean;
  /** Closes when the window gets another width: for what hangs on a place of the page. */
  closeOnResize?: boolean;
  role?: 'dialog' | 'alertdialog' | 'menu';
  /** The name that a screen reader says for the dialog. */
  label?: string;
  /** Does what back and Escape do, in place of closing. */
  onBack?: () => void;
  /** Called once, however it closes; `dismissed` when the user left by back, Escape or a tap beside it. */
  onClose?: (dismissed: boolean) => void;
}

export interface Overlay {
  key: string;
  element: ReactElement;
  options: OverlayOptions;
  /** A notice lies above all dialogs and takes neither focus nor back. */
  notice: boolean;
  restoreFocus: () => void;
}

let overlays: readonly Overlay[] = [];
let lastKey = 0;
const listeners = new Set<() => void>();

const change = (next: readonly Overlay[]) => {
  overlays = next;
  for (const listener of listeners) listener();
};

export const currentOverlays = () => overlays;

export const watchOverlays = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};

const add = (element: ReactElement, options: OverlayOptions, notice: boolean): string => {
  lastKey += 1;
  const key = `overlay-${lastKey}`;
  const restoreFocus = notice ? () => undefined : rememberFocus();
  change([...overlays, { key, element, options, notice, restoreFocus }]);
  return key;
};

/** Shows an element above every page and every earlier overlay. The key closes it again. */
export const openOverlay = (element: ReactElement, options: OverlayOptions = {}): string =>
  add(element, options, false);

/** Shows a short message above everything, dialogs included. */
export const openNotice = (element: ReactElement, options: OverlayOptions = {}): string => add(element, options, true);

/** Draws another element in an open overlay. */
export const updateOverlay = (key: string, element: ReactElement): void =>
  change(overlays.map((overlay) => (overlay.key === key ? { ...overlay, element } : overlay)));

export const isOverlayOpen = (key: string): boolean => overlays.some((overlay) => overlay.key === key);

const remove = (key: string, dismissed: boolean) => {
  const closed = overlays.find((overlay) => overlay.key === key);
  if (!closed) return;
  const above = overlays.slice(overlays.indexOf(closed) + 1).find((overlay) => !overlay.notice);
  // What lies above took the focus from inside this one, so it has to give it back further down.
  if (above) above.restoreFocus = closed.restoreFocus;
  change(overlays.filter((overlay) => overlay !== closed));
  if (!above) closed.restoreFocus();
  closed.options.onClose?.(dismissed);
};

export const closeOverlay = (key: string): void => remove(key, false);

/** The user leaves the overlay without an answer. */
export const dismissOverlay = (key: string): void => remove(key, true);

/** Closes all dialogs and sheets, the top one first, for a change of user or page tree. Notices stay. */
export const closeAllOverlays = (): void => {
  for (const overlay of [...overlays].reverse()) if (!overlay.notice) remove(overlay.key, false);
};
