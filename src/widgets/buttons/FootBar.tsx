/*
 * Lays out actions side by side, with an optional note before them. The bar creates one id and
 * gives it to its buttons, and each button sends its tap through `callOnceInInterval` with its own
 * id and that of the bar before `runAction` gets the action.
 */
import { Fragment, useId } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppTheme } from '#/core/theme';
import { color, font, space, column as widths } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { callOnceInInterval } from '#/widgets/touches';
import { type RecordAction, runAction } from './recordActions';

function FootButton({ action, bar }: { action: RecordAction; bar: string }) {
  const { text, tone } = action;
  const id = useId();
  // Only the tones 'main' and 'return' have a ground, and its presence also decides on the width
  // and on white, bold text.
  const ground = tone === 'main' ? AppTheme.primaryColor : tone === 'return' ? color.errorText : undefined;
  // Used only without a ground.
  const tint = tone === 'second' ? AppTheme.primaryColor : color.textSecond;
  // A filled button has flex 2 against 1, so beside one plain button it takes about two thirds of
  // the width. Its background comes last in the list and therefore overrides the grey of
  // `pressed`.
  return (
    <Pressable
      role="button"
      style={({ pressed }) => [
        styles.button,
        pressed && styles.pressed,
        ground && { flex: 2, outlineColor: color.white, backgroundColor: pressed ? AppTheme.btnPressedColor : ground },
      ]}
      onPress={(event) => callOnceInInterval(event, () => runAction(action), id, bar)}
    >
      <AppText
        style={[styles.text, (ground || tone === 'second') && styles.strong, { color: ground ? color.white : tint }]}
      >
        {text}
      </AppText>
    </Pressable>
  );
}

interface Props {
  /**
   * The texts serve as React keys, so they must differ within one bar.
   */
  actions: readonly RecordAction[];
  /** Text before the buttons, for example how many entries are chosen. */
  note?: string;
  /** Width of the page's content above the bar. */
  column?: keyof typeof widths;
  /** The sheet around the bar already adds the distance to the window's edge. */
  inSheet?: boolean;
}

/** A bar with the actions for the page, at the bottom where a thumb reaches it. Hidden if it would be empty. */
export function FootBar({ actions, note, column = 'form', inSheet }: Props) {
  const { bottom } = useSafeAreaInsets();
  const id = useId();
  // Stands after the hooks, which have to run in the same order at each render, even when the bar
  // is hidden.
  if (!actions.length && !note) return null;
  // The outer view spans the full width, and only the row inside is limited to the column.
  // Dividers start at the second action, so none separates the note from the first button.
  return (
    <View style={[styles.bar, { paddingBottom: inSheet ? 0 : bottom }]}>
      <View style={[styles.buttons, { maxWidth: widths[column] }]}>
        {!!note && (
          <AppText role="status" style={styles.note}>
            {note}
          </AppText>
        )}
        {actions.map((action, index) => (
          <Fragment key={action.text}>
            {index > 0 && <View style={styles.divider} />}
            <FootButton action={action} bar={id} />
          </Fragment>
        ))}
      </View>
    </View>
  );
}

/**
 * The negative `outlineOffset` draws the focus outline inside the button, where its neighbours do
 * not cover it.
 */
const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  buttons: { width: '100%', minHeight: 52, alignSelf: 'center', flexDirection: 'row' },
  note: { flex: 1, alignSelf: 'center', paddingHorizontal: space.row, color: color.textSecond, fontSize: font.body },
  divider: { width: 1, backgroundColor: color.lineDay },
  button: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  text: { fontSize: font.value, textAlign: 'center' },
  strong: { fontWeight: 'bold' },
});
