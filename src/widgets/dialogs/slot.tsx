import type { ReactElement } from 'react';
import { t } from '#/core/i18n';
import { closeOverlay, isOverlayOpen, type OverlayOptions, openOverlay } from '../overlay';
import { LoadingView } from '../overlay/LoadingView';

/** How many further `loading` calls wait for their `hide`. */
let loadingCount = 0;
let overlayViewKey: string | null = null;
let spinning = false;
let closeTimer: ReturnType<typeof setTimeout> | undefined;

export const isShown = () => overlayViewKey !== null && isOverlayOpen(overlayViewKey);

/** Ends whatever the slot shows, a dialog or the spinner. */
export const close = (): void => {
  clearTimeout(closeTimer);
  loadingCount = 0;
  spinning = false;
  const key = overlayViewKey;
  overlayViewKey = null;
  if (key !== null) closeOverlay(key);
};

/** Shows a view in place of what the slot shows. `onDismiss` hears of a user who left without an answer. */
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

/** Shows a view as a dialog; a tap beside it closes it, unless it is modal. */
export const showView = (view: ReactElement, modal = false, overlayOpacity = 0.5): void =>
  showInSlot(view, { modal, backdropOpacity: overlayOpacity });

const stay = () => undefined;

/**
 * A spinner that holds back touches. n calls need n calls of `hide`; after `seconds` it goes by itself. With 0 it stays as
 * long as the work, whatever the user presses.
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

/** Ends one `loading`. A dialog that took the spinner's place stays until it is answered. */
export const hide = (): void => {
  if (loadingCount > 0) loadingCount -= 1;
  else if (spinning) close();
};
