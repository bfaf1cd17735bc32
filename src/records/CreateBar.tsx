import { type ReactNode, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { TabCreateButton } from '#/widgets/tabItems/TabCreateButton';

interface ButtonProps {
  /** Accessible name of the button. */
  label?: string;
  onPress: (button: View) => void;
}

/** The button that creates a record. It passes itself to `onPress`, so that a menu can be placed beside it. */
export function CreateButton({ label = t('新建'), onPress }: ButtonProps) {
  const button = useRef<View>(null);
  return (
    <Pressable
      ref={button}
      role="button"
      aria-label={label}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      onPress={() => button.current && onPress(button.current)}
    >
      <TabCreateButton />
    </Pressable>
  );
}

/** The create button below a list without tabs. It is at the same place as in lists with tabs. */
export function CreateBar({ beside, ...button }: ButtonProps & { beside?: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      {beside && <View style={styles.beside}>{beside}</View>}
      <CreateButton {...button} />
    </View>
  );
}

interface Props {
  /** Shown at the bottom. */
  bar?: ReactNode;
  children: ReactNode;
}

/** A page with a bar below its list. For keyboards and screen readers the bar comes first: the list may be endless. */
export const AboveBar = ({ bar, children }: Props) => (
  <View style={styles.upwards}>
    {bar}
    <View style={styles.fill}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  button: { width: 70, justifyContent: 'flex-end', alignItems: 'center' },
  pressed: { opacity: 0.6 },
  // Keeps the button, which is higher than the bar, above the list.
  bar: {
    zIndex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'flex-end',
    borderTopWidth: 1,
    borderColor: color.lineDay,
    backgroundColor: color.white,
  },
  beside: { position: 'absolute', top: 0, left: 0, height: 56, justifyContent: 'center' },
  upwards: { flex: 1, flexDirection: 'column-reverse' },
  fill: { flex: 1 },
});
