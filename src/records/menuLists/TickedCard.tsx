/*
 * Places a checkbox to the left of whatever card it is given. It keeps no state: a press only
 * calls `onCheck`, and the mark changes once the owner passes a new `checked`.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { size } from '#/core/tokens';
import { CheckIcon } from '#/widgets/icons/CheckIcon';

interface Props {
  /** Accessible name of the checkbox. */
  label?: string;
  checked: boolean;
  onCheck: () => void;
  children: ReactNode;
}

/** A card with a checkbox that selects its record. */
export const TickedCard = ({ label, checked, onCheck, children }: Props) => (
  <View style={styles.row}>
    <Pressable role="checkbox" aria-checked={checked} aria-label={label} style={styles.box} onPress={onCheck}>
      <CheckIcon selected={checked} />
    </Pressable>
    <View style={styles.card}>{children}</View>
  </View>
);

/**
 * The negative margin pulls the card 12 into the checkbox column, which narrows the gap without
 * narrowing the column.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  box: { width: size.target, alignItems: 'center', justifyContent: 'center' },
  card: { flex: 1, marginLeft: -12 },
});
