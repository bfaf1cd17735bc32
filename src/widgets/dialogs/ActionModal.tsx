import type { ReactElement, ReactNode } from 'react';
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { stateTag } from '#/core/tokens';
import { DelayActivityIndicator } from '../DelayActivityIndicator';
import { loadIcon } from '../icons/icons';
import { closeOverlay, openNotice } from '../overlay';
import { buttonStyles, cancelAction, closeAction, confirmAction, type DialogAction, normalAction } from './actions';
import { DialogBox, DialogCard } from './DialogBox';
import { DialogTitleBar } from './DialogTitleBar';
import { showNativeAlert } from './nativeAlert';
import { close as closeSlot, hide, isShown, loading, showInSlot, showView } from './slot';

export type { DialogAction } from './actions';

type Text = string | null;

interface Question {
  name: ReactNode;
  show: () => void;
}

let shown: Question | undefined;
/** Questions that were replaced before the user had answered. Their callers still wait. */
let unanswered: Question[] = [];

const close = (): void => {
  shown = undefined;
  unanswered = [];
  closeSlot();
};

/**
 * Runs the action after the dialog has closed, so that it can open the next one. An invisible overlay blocks touches
 * until then.
 */
const answer = (action: DialogAction, delay = 400, event?: Parameters<NonNullable<DialogAction['onPress']>>[0]) => {
  shown = undefined;
  closeSlot();
  const hold = action.onPress && openNotice(<View />, { backdropOpacity: 0 });
  setTimeout(() => {
    if (hold) closeOverlay(hold);
    action.onPress?.(event);
    if (!isShown()) unanswered.pop()?.show();
  }, delay);
};

const buildAlertView = (
  title: ReactNode,
  message: ReactNode,
  actions?: DialogAction[] | null,
  vertical = false,
  content: ReactNode = null,
  header: ReactNode = null,
  style: StyleProp<ViewStyle> = {},
): ReactElement => {
  const delay = vertical && (actions?.length ?? 0) > 2 ? 200 : 400;
  return (
    <DialogBox
      {...{ title, message, actions, vertical, content, header, style }}
      onAction={(action, event) => answer(action, delay, event)}
    />
  );
};

const buildAlertViewSimple = (content: ReactNode, style: StyleProp<ViewStyle> = {}): ReactElement => (
  <DialogCard style={[styles.centred, style]}>{content}</DialogCard>
);

/** If the user leaves with the back key, `wayOut` is the answer, so that the caller does not wait forever. */
const showDialog = (name: ReactNode, view: ReactElement, wayOut?: DialogAction) => {
  if (storage.isEndingLateWork) return;
  const label = typeof name === 'string' ? name : undefined;
  const question: Question = {
    name,
    show: () => {
      shown = question;
      showInSlot(view, { modal: true, label }, wayOut && (() => answer(wayOut)));
    },
  };
  // A dialog with the same title replaces the previous one for good, since it needs only one answer.
  if (shown && shown.name !== name && isShown()) unanswered.push(shown);
  question.show();
};

const ask = (title: Text, message: Text | undefined, cancel: DialogAction, confirm: DialogAction) => {
  const actions = [cancel, confirm];
  if (!showNativeAlert(title, message, actions, cancel))
    showDialog(title ?? message, buildAlertView(title, message, actions), cancel);
};

/** `wayOut` is the action for the back key. If there is only one action, it is the default. */
const alert = (
  title: Text,
  message?: Text,
  actions: DialogAction[] = [],
  vertical = false,
  wayOut = actions.length === 1 ? actions[0] : undefined,
): void => {
  if (!showNativeAlert(title, message, actions))
    showDialog(title ?? message, buildAlertView(title, message, actions, vertical), wayOut);
};

/** The client's dialogs and its blocking spinner. Only one of them is visible, and a new one replaces it. */
export const ActionModal = {
  loading,
  hide,
  close,
  showView,
  alert,
  buildAlertView,
  buildAlertViewSimple,
  buttonStyles,
  DelayActivityIndicator,

  alertConfirm: (title: Text, message?: Text, cancel?: DialogAction, confirm?: DialogAction): void =>
    ask(title, message, cancelAction(cancel), confirmAction(confirm)),

  /** Like `alertConfirm`, for harmless questions: the confirm button has the theme's colour. */
  alertConfirmNormal: (title: Text, message?: Text, cancel?: DialogAction, confirm?: DialogAction): void =>
    ask(title, message, cancelAction(cancel), normalAction(confirm)),

  /** Shows a success icon above the message. The title is only used for the system's own dialogs. */
  alertConfirmSuccess: (title: Text, message?: Text, cancel?: DialogAction, confirm?: DialogAction): void => {
    const actions = [cancelAction(cancel), confirmAction(confirm)];
    if (showNativeAlert(title, message, actions, actions[0])) return;
    const picture = <Image source={loadIcon('icon_success')} style={styles.success} tintColor={stateTag.done.text} />;
    showDialog(message, buildAlertView(null, message, actions, false, null, picture), actions[0]);
  },

  alertTip: (title: Text, message?: Text, button: DialogAction = {}): void => {
    const { style_tip } = buttonStyles();
    const action = {
      ...confirmAction(button),
      style: [style_tip, { color: AppTheme.labelTextActionColor }, button.style ?? []].flat(),
    };
    if (storage.isEndingLateWork || showNativeAlert(title, message, [action])) return;
    // Wait, because a dialog or page that is just closing would close this one too.
    setTimeout(() => showDialog(title, buildAlertView(title, message, [action]), action), 100);
  },

  alertView: (title: ReactNode, content: ReactNode, actions: DialogAction[], vertical = false): void =>
    showDialog(title, buildAlertView(title, null, actions, vertical, content)),

  /** A dialog with a title bar and a close button. */
  modalView: (
    title: string,
    content: ReactNode,
    actions: DialogAction[] | null = null,
    vertical = false,
    style: StyleProp<ViewStyle> = {},
  ): void => {
    const header = <DialogTitleBar title={title} onClose={close} />;
    showDialog(title, buildAlertView(title, null, actions ?? [closeAction()], vertical, content, header, style));
  },
};

const styles = StyleSheet.create({
  centred: { alignItems: 'center', padding: 20 },
  success: { width: 60, height: 60, marginVertical: 10, alignSelf: 'center' },
});
