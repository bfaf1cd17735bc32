/*
 * Draws a wrapping row of radio buttons and reports the value of the one pressed. It holds no
 * selection of its own: the caller passes `chosen` and has to update it after `onChoose`.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props<Value> {
  choices: readonly { value: Value; name: string }[];
  chosen: Value | undefined;
  onChoose: (value: Value) => void;
}

/** The choices of a filter, one of which is selected. */
export const Choices = <Value extends string | undefined>({ choices, chosen, onChoose }: Props<Value>) => (
  <View role="radiogroup" style={styles.choices}>
    {choices.map(({ value, name }) => {
      // An undefined value is a choice like the others, so it is marked while `chosen` is
      // undefined. If no value matches, none is marked.
      const on = value === chosen;
      return (
        <Pressable
          key={value ?? ''}
          role="radio"
          aria-checked={on}
          style={({ pressed }) => [
            styles.choice,
            on && { backgroundColor: AppTheme.btnPrimaryColor },
            pressed && styles.pressed,
          ]}
          onPress={() => onChoose(value)}
        >
          <AppText style={[styles.name, on && styles.nameOn]}>{name}</AppText>
        </Pressable>
      );
    })}
  </View>
);

/**
 * Buttons share the width of their row: at 360 wide, 336 remain inside the padding, so three short
 * names fit (3 × 100 + 2 × 8 = 316) and a fourth wraps.
 */
const styles = StyleSheet.create({
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 12 },
  choice: {
    flexGrow: 1,
    minWidth: 100,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: radius.card,
    backgroundColor: color.page,
  },
  pressed: { opacity: 0.6 },
  name: { color: color.text, fontSize: font.body },
  nameOn: { color: color.white },
});
