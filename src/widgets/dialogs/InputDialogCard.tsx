/*
 * Draws the card of a text question and decides when an answer counts. Typing updates `text`; the
 * buttons and the return key all end in `press`, which checks the text, closes the card and then
 * runs the action's callback. The position of an action gives it its role, so callers must keep
 * the order cancel, confirm.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, type TextStyle, useWindowDimensions, View } from 'react-native';
import { color, font, maxFontScale, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { DialogButtons } from './DialogButtons';

/**
 * The little that button presses and the return key have in common, so that `press` can serve
 * both.
 */
interface PressEvent {
  preventDefault(): void;
}

export interface InputAction {
  text?: string;
  style?: TextStyle;
  /** Called with the text as typed, including blanks. Without it, the button only closes the dialog. */
  onPress?: (event: PressEvent, text: string) => void;
}

interface Props {
  title?: string | null;
  message?: string | null;
  /** The first action cancels, the second one receives the text. */
  actions: InputAction[];
  /**
   * Fills the field at the start and is also the answer if the user confirms without typing.
   */
  defaultValue: string;
  errorText: string;
  /**
   * Besides the keyboard, this focuses the field and selects its text at once, so the first digit
   * typed replaces the default value.
   */
  numeric: boolean;
  close: () => void;
}

export function InputDialogCard({ title, message, actions, defaultValue, errorText, numeric, close }: Props) {
  // The card leaves 20 on each side and stops at 360: a window 390 wide gives 350, one 800 wide
  // gives 360.
  const { width } = useWindowDimensions();
  const [text, setText] = useState(defaultValue);
  // Set by the first edit. An untouched empty field thus leaves the confirm button in its own
  // style, and only emptying the field changes it.
  const [changed, setChanged] = useState(false);

  const press = ({ onPress }: InputAction, event: PressEvent) => {
    event?.preventDefault();
    // An action with a callback needs more than blanks: '   ' leaves the dialog open. The trimmed
    // text is only used for this check, so ' a ' is passed on with its blanks. An action without a
    // callback skips the check and just closes.
    if (onPress && !text.trim()) return;
    // Close first, because the callback may open the next question.
    close();
    onPress?.(event, text);
  };

  // While the field is empty, the confirm button looks like the cancel button.
  const drawn = actions.map((action, index) =>
    index === 1 && changed && !text ? { ...action, style: actions[0]?.style } : action,
  );

  return (
    <View style={[styles.card, { width: Math.min(width - 40, 360) }]}>
      <View style={[styles.head, !message && styles.centred]}>
        {!!title && <AppText style={message ? styles.titleAbove : styles.titleAlone}>{title}</AppText>}
        {!!message && <AppText style={styles.message}>{message}</AppText>}
      </View>
      <TextInput
        aria-label={title ?? undefined}
        aria-invalid={!!errorText}
        autoFocus={numeric}
        selectTextOnFocus={numeric}
        defaultValue={defaultValue}
        keyboardType={numeric ? 'numeric' : 'default'}
        maxFontSizeMultiplier={maxFontScale}
        style={[styles.input, !!errorText && styles.inputError]}
        onChangeText={(next) => {
          // The field keeps its own text, since it has a `defaultValue` and no `value`. This copy
          // is what `press` reads.
          setText(next);
          setChanged(true);
        }}
        // The return key works like the confirm button.
        onSubmitEditing={(event) => actions[1] && press(actions[1], event)}
      />
      <AppText style={styles.error}>{errorText}</AppText>
      <DialogButtons actions={drawn} onPress={press} />
    </View>
  );
}

/**
 * The error line keeps a height of at least 24 even when empty, so a short error text does not
 * make the card taller.
 */
const styles = StyleSheet.create({
  card: { minWidth: 180, borderRadius: radius.settingsCard, backgroundColor: color.white, overflow: 'hidden' },
  head: { paddingHorizontal: 20, paddingTop: 20, paddingBottom: 12, gap: 8 },
  centred: { alignItems: 'center' },
  titleAbove: { fontSize: font.dialogButton, fontWeight: 'bold' },
  titleAlone: { fontSize: font.value, textAlign: 'center' },
  message: { fontSize: font.body },
  input: {
    minHeight: size.target,
    marginHorizontal: 20,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: '#E9E9E9',
    borderRadius: 4,
    backgroundColor: '#F7F7F7',
    fontSize: font.value,
    color: color.text,
  },
  inputError: { borderColor: color.error, backgroundColor: color.errorGround, color: color.error },
  error: { minHeight: 24, marginHorizontal: 20, marginVertical: 4, color: color.dialogDelete, fontSize: font.note },
});
