import type { ReactElement } from 'react';
import { t } from '#/core/i18n';
import { closeOverlay, isOverlayOpen, type OverlayOptions, openOverlay } from '../overlay';
import { LoadingView } from '../overlay/LoadingView';

/** Number of nested `loading` calls that still need a `hide`. */
let loadingCount = 0;
let overlayViewKey: string | null = null;
let spinning = false;
let closeTimer: ReturnType<typeof setTimeout> | undefined;

export const isShown = () => overlayViewKey !== null && isOverlayOpen(overlayViewKey);

/** Closes the current dialog or spinner. */
export const close = (): void => {
  clearTimeout(closeTimer);
  loadingCount = 0;
  spinning = false;
  const key = overlayViewKey;
  overlayViewKey = null;
  if (key !== null) closeOverlay(key);
};

/** Replaces the current dialog or spinner. `onDismiss` is called if the user leaves without an answer. */
export const showInSlot = (view: ReactElement, options: OverlayOptions, onDismiss?: () => void): void => {
  close();
  const key = openOverlay(view, {
    ...options,
    onClose: (dismissed) => {
      if (overlayViewKey === key) close();
      if (dismissed) onDismiss?.();
    },
  });
  overlayViewKey = key;
};

/** Shows a view as a dialog. A tap outside closes it, unless it is modal. */
export const showView = (view: ReactElement, modal = false, overlayOpacity = 0.5): void =>
  showInSlot(view, { modal, backdropOpacity: overlayOpacity });

const stay = () => undefined;

/**
 * Shows a spinner that blocks touches. Each call needs its own `hide`. The spinner closes after `seconds`, or with 0
 * only by `hide`, even if the user presses the back key.
 */
export const loading = (seconds = 30): void => {
  if (isShown()) {
    loadingCount += 1;
    return;
  }
  const onBack = seconds > 0 ? undefined : stay;
  showInSlot(<LoadingView type="toast" content="" />, {
    modal: true,
    isBusy: true,
    backdropOpacity: 0.2,
    label: t('加载中'),
    onBack,
  });
  spinning = true;
  if (seconds > 0) closeTimer = setTimeout(close, seconds * 1000);
};

/** Ends one `loading` call. A dialog that has replaced the spinner stays open. */
export const hide = (): void => {
  if (loadingCount > 0) loadingCount -= 1;
  else if (spinning) close();
};
