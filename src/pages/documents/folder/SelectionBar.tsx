/*
 * Lays out a row of equally wide buttons from a list of actions. It decides nothing itself: the
 * caller sets what each button does and whether it is off, and the order of the list is the order
 * on the screen.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, inColumn, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * The key identifies the button for React, so it must be unique within a bar.
 */
interface BarAction {
  key: string;
  title: string;
  icon?: string;
  isOff?: boolean;
  onPress: () => void;
}

/** The actions for the selected files, below the list. Actions that are not available are greyed out. */
export function SelectionBar({ actions }: { actions: readonly BarAction[] }) {
  // The inset is added as padding, so the buttons stay clear of the system's area at the bottom
  // while the white background still fills it.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <View style={styles.buttons}>
        {actions.map(({ key, title, icon, isOff, onPress }) => (
          <Pressable
            key={key}
            role="button"
            aria-label={title}
            disabled={isOff}
            style={({ pressed }) => [styles.button, isOff && styles.off, pressed && styles.pressed]}
            onPress={onPress}
          >
            <Image source={loadIcon(icon)} style={styles.icon} tintColor={color.text} resizeMode="contain" />
            <AppText style={styles.title}>{title}</AppText>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

/**
 * Each button has flex 1, so four of them get a quarter of the width each.
 */
const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  buttons: { ...inColumn.form, flexDirection: 'row' },
  button: { flex: 1, minHeight: size.target + 8, alignItems: 'center', justifyContent: 'center', gap: 2 },
  off: { opacity: 0.35 },
  pressed: { backgroundColor: color.line },
  icon: { width: 20, height: 20 },
  title: { fontSize: 12, color: color.text },
});
