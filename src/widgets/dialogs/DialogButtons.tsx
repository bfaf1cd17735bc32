/*
 * Lays out a dialog's buttons in a row of equal shares or, if `stacked`, below each other at full
 * width. It keeps no state and closes nothing: a press goes to `onPress` together with its action,
 * and the dialog around it decides what happens.
 */
import {
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';

/**
 * The part of an action that is needed for drawing.
 */
interface Button {
  text?: string;
  style?: StyleProp<TextStyle>;
}

/**
 * Generic, so that the caller gets its own action type back in `onPress`, with fields that are
 * unknown here, such as a callback.
 */
interface Props<Action extends Button> {
  actions: Action[];
  /** Places the buttons below each other. */
  stacked?: boolean;
  style?: StyleProp<ViewStyle>;
  onPress: (action: Action, event: GestureResponderEvent) => void;
}

/** The buttons at the bottom of a dialog, separated by thin lines. */
export function DialogButtons<Action extends Button>({ actions, stacked, style, onPress }: Props<Action>) {
  // Three buttons get 33% each. Rounding down keeps the sum within 100%, and `flexGrow` hands out
  // the rest.
  const width = `${Math.floor(100 / actions.length)}%` as const;
  return (
    <View style={[!stacked && styles.row, style]}>
      {actions.map((action, index) => (
        <Pressable
          // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an open dialog keep their order
          key={index}
          role="button"
          style={({ pressed }) => [
            styles.button,
            stacked ? styles.stacked : { width, flexGrow: 1 },
            !stacked && index > 0 && styles.besideOther,
            pressed && styles.pressed,
          ]}
          onPress={(event) => onPress(action, event)}
        >
          <AppText style={[styles.text, action.style]}>{action.text}</AppText>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * In a row, the container draws the line on top and each button after the first a line on its
 * left. Stacked buttons each bring their own top line. The negative `outlineOffset` draws the
 * outline inside the button, since the dialog cards cut off what sticks out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth, borderColor: color.lineDay },
  button: {
    minHeight: size.dialogButton,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    paddingVertical: 10,
    borderColor: color.lineDay,
    outlineOffset: -2,
  },
  besideOther: { borderLeftWidth: StyleSheet.hairlineWidth },
  stacked: { width: '100%', borderTopWidth: StyleSheet.hairlineWidth },
  text: { fontSize: font.dialogButton, textAlign: 'center' },
  pressed: { backgroundColor: color.line },
});
