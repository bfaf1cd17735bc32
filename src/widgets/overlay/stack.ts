import type { ReactElement } from 'react';
import { rememberFocus } from './focus';

export type OverlayPosition = 'center' | 'top' | 'bottom' | 'right' | 'fill';

export interface OverlayOptions {
  /** Ignores taps outside the element. The back key and Escape still close it. */
  modal?: boolean;
  /** Opacity of the dark backdrop, from 0 to 1. */
  backdropOpacity?: number;
  position?: OverlayPosition;
  /** Taps outside the element reach the page below. */
  passThrough?: boolean;
  /** The overlay only shows that the page below is busy. */
  isBusy?: boolean;
  /** Closes when the window's width changes, for overlays that are placed beside a view on the page. */
  closeOnResize?: boolean;
  role?: 'dialog' | 'alertdialog' | 'menu';
  /** Accessible name of the dialog. */
  label?: string;
  /** Called by the back key and Escape, instead of closing the overlay. */
  onBack?: () => void;
  /**
   * Called once when the overlay closes. `dismissed` is true if the user left with the back key, Escape or a tap
   * outside.
   */
  onClose?: (dismissed: boolean) => void;
}

export interface Overlay {
  key: string;
  element: ReactElement;
  options: OverlayOptions;
  /** A notice is above all dialogs, and ignores the focus and the back key. */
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

/** Shows an element above all pages and earlier overlays. Returns the key that closes it. */
export const openOverlay = (element: ReactElement, options: OverlayOptions = {}): string =>
  add(element, options, false);

/** Shows a short message above everything, including dialogs. */
export const openNotice = (element: ReactElement, options: OverlayOptions = {}): string => add(element, options, true);

/** Replaces the element of an open overlay. */
export const updateOverlay = (key: string, element: ReactElement): void =>
  change(overlays.map((overlay) => (overlay.key === key ? { ...overlay, element } : overlay)));

export const isOverlayOpen = (key: string): boolean => overlays.some((overlay) => overlay.key === key);

const remove = (key: string, dismissed: boolean) => {
  const closed = overlays.find((overlay) => overlay.key === key);
  if (!closed) return;
  const above = overlays.slice(overlays.indexOf(closed) + 1).find((overlay) => !overlay.notice);
  // The overlay above would return the focus into this one, so let it return the focus to where this one had it from.
  if (above) above.restoreFocus = closed.restoreFocus;
  change(overlays.filter((overlay) => overlay !== closed));
  if (!above) closed.restoreFocus();
  closed.options.onClose?.(dismissed);
};

export const closeOverlay = (key: string): void => remove(key, false);

/** Closes the overlay as if the user had left it without an answer. */
export const dismissOverlay = (key: string): void => remove(key, true);

/** Closes all dialogs and sheets, the uppermost first, when the user or the page tree changes. Notices stay. */
export const closeAllOverlays = (): void => {
  for (const overlay of [...overlays].reverse()) if (!overlay.notice) remove(overlay.key, false);
};
