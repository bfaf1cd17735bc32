import { type GestureResponderEvent, StyleSheet, type TextStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';

/** A button of a dialog. Without `onPress`, it only closes the dialog. */
export interface DialogAction {
  text?: string;
  style?: TextStyle | TextStyle[];
  onPress?: (event?: GestureResponderEvent) => void;
}

const styles = StyleSheet.create({
  style_cancel: { color: color.dialogCancel, fontSize: font.dialogButton },
  style_close: { color: color.dialogCancel, fontSize: font.dialogButton },
  style_confirm: { color: color.dialogConfirm, fontSize: font.dialogButton },
  style_delete: { color: color.dialogDelete, fontSize: font.dialogButton },
  style_normal: { color: color.text, fontSize: font.dialogButton },
  style_tip: { fontSize: font.dialogButton },
  style_title: { color: color.text, fontSize: font.dialogButton, fontWeight: 'bold' },
  style_message: { color: color.text, fontSize: font.value },
});

/** Text styles for buttons, titles and messages, for dialogs with their own buttons. */
export const buttonStyles = () => styles;

export const cancelAction = (action: DialogAction = {}): DialogAction => ({
  ...action,
  text: action.text ?? t('取消'),
  style: action.style ?? styles.style_cancel,
});

export const confirmAction = (action: DialogAction = {}): DialogAction => ({
  ...action,
  text: action.text ?? t('确定'),
  style: action.style ?? styles.style_confirm,
});

export const normalAction = (action: DialogAction = {}): DialogAction =>
  confirmAction({ ...action, style: action.style ?? [styles.style_normal, { color: AppTheme.btnPrimaryColor }] });

export const closeAction = (): DialogAction => ({ text: t('关闭'), style: styles.style_close });
