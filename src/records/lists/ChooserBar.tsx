/*
 * Draws a bar with a checkbox for everything on the left and a row of action buttons on the right.
 * It keeps no selection of its own: the owner passes in `isAll` and the state of each action, and
 * hears of presses through the callbacks.
 */
import { useId } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { callOnceInInterval } from '#/widgets/touches';

interface Action {
  /**
   * Also the React key of the button, so two actions in one bar must not have the same text.
   */
  text: string;
  /**
   * Blocks the press and also greys the button, ahead of the pressed colour.
   */
  isOff: boolean;
  onPress: () => void;
}

interface Props {
  isAll: boolean;
  /**
   * Called without an argument whether or not all are selected, so the owner decides from its own
   * state whether to select or to clear.
   */
  onAll: () => void;
  actions: readonly Action[];
}

/** Selects all files and offers actions for the selected ones. */
export function ChooserBar({ isAll, onAll, actions }: Props) {
  const { bottom } = useSafeAreaInsets();
  // One id for the whole bar: its action buttons all hand it to `callOnceInInterval`, while the
  // checkbox calls `onAll` directly.
  const id = useId();
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <View style={styles.content}>
        <Pressable role="checkbox" aria-checked={isAll} style={styles.all} onPress={onAll}>
          <CheckIcon selected={isAll} style={styles.tick} />
          <AppText style={styles.text}>{t('全选')}</AppText>
        </Pressable>
        {actions.map(({ text, isOff, onPress }) => (
          <Pressable
            key={text}
            role="button"
            disabled={isOff}
            style={({ pressed }) => [
              styles.button,
              {
                backgroundColor: isOff
                  ? color.buttonDisabled
                  : pressed
                    ? AppTheme.btnPressedColor
                    : AppTheme.primaryColor,
              },
            ]}
            onPress={(event) => callOnceInInterval(event, onPress, id)}
          >
            <AppText style={styles.buttonText}>{text}</AppText>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

/**
 * `all` takes the free width and so pushes the buttons to the right. Half of the minimum height as
 * radius gives them round ends.
 */
const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  content: { ...inColumn.form, flexDirection: 'row', alignItems: 'center', gap: 12, padding: space.target },
  all: { flex: 1, minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 8 },
  tick: { width: 18, height: 18 },
  text: { color: color.text, fontSize: font.value },
  button: {
    minWidth: 88,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 20,
    borderRadius: size.target / 2,
  },
  buttonText: { color: color.white, fontSize: font.value },
});
