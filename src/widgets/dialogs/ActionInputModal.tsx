/*
 * Opens the text dialog as an overlay and remembers its key, so that at most one dialog opened
 * here is tracked at a time. `showConfirm` completes the two actions, builds the card and shows it
 * as modal. The card gets `close` and calls it itself before it runs a callback.
 */
import type { ReactElement } from 'react';
import type { TextStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { font } from '#/core/tokens';
import { closeOverlay, openOverlay } from '../overlay';
import { type InputAction, InputDialogCard } from './InputDialogCard';

export type { InputAction } from './InputDialogCard';

let overlayViewKey: string | null = null;

const close = (): void => {
  const key = overlayViewKey;
  // Forget the key before closing, so that a second call finds nothing left to close.
  overlayViewKey = null;
  if (key !== null) closeOverlay(key);
};

const showView = (card: ReactElement, modal = false): ReactElement => {
  close();
  overlayViewKey = openOverlay(card, { modal });
  return card;
};

/**
 * A function, so that the theme colour is read when a dialog is built and not when the module
 * loads.
 */
const okStyle = (): TextStyle => ({ color: AppTheme.labelTextActionColor, fontSize: font.dialogButton });

/**
 * Without actions there is a single close button. It stands in the first place, so the return key,
 * which looks for a second action, does nothing.
 */
const buildInputView = (
  title: string | null,
  message?: string | null,
  actions: InputAction[] = [],
  defaultValue = '',
  errorText = '',
  numeric = false,
): ReactElement => (
  <InputDialogCard
    {...{ title, message, defaultValue, errorText, numeric }}
    actions={actions.length > 0 ? actions : [{ text: t('关闭'), style: okStyle() }]}
    close={close}
  />
);

/** Asks for one line of text in a dialog. A second question replaces the first one. */
export const ActionInputModal = {
  showConfirm: (
    title: string | null,
    message?: string | null,
    cancel: InputAction = {},
    ok: InputAction = {},
    defaultValue = '',
    errorText = '',
    numeric = false,
  ): void => {
    // The order matters: the card treats the second action as the confirm button.
    const actions = [
      {
        ...cancel,
        text: cancel.text ?? t('取消'),
        style: cancel.style ?? { color: '#5b5b5b', fontSize: font.dialogButton },
      },
      { ...ok, text: ok.text ?? t('确定'), style: ok.style ?? okStyle() },
    ];
    showView(buildInputView(title, message, actions, defaultValue, errorText, numeric), true);
  },
  buildInputView,
  showView,
  close,
};
