import { type ReactNode, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { TabCreateButton } from '#/widgets/tabItems/TabCreateButton';

interface ButtonProps {
  /** For those who cannot see the plus sign. */
  label?: string;
  onPress: (button: View) => void;
}

/** The way to a new record. It hands itself over, so that a menu can hang on it. */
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

/** The same at the foot of a list that has no tabs there: in every list it is found at the same place. */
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
  /** Stands at the foot. */
  bar?: ReactNode;
  children: ReactNode;
}

/** A page whose bar comes before its list for keyboards and screen readers, since the list may have no end. */
export const AboveBar = ({ bar, children }: Props) => (
  <View style={styles.upwards}>
    {bar}
    <View style={styles.fill}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  button: { width: 70, justifyContent: 'flex-end', alignItems: 'center' },
  pressed: { opacity: 0.6 },
  // The button stands out of it, over the list.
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
