/*
 * Puts a tick box beside the read-only card of a task. Only the box calls onCheck; a press on the
 * card itself opens the task.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { size } from '#/core/tokens';
import type { FixPointTask } from '#/services/fixedPoints';
import { CheckIcon } from '#/widgets/documents/CheckIcon';
import { FixPointInspectionListCell } from '../list/FixPointInspectionListCell';

/**
 * The caller owns the tick: checked must change after onCheck, or the box looks the same.
 */
interface Props {
  item: FixPointTask;
  checked: boolean;
  onCheck: () => void;
}

/** The card of a task, with a box that takes it into the choice. */
export const FixPointInspectionListAssignmentCell = ({ item, checked, onCheck }: Props) => (
  <View style={styles.row}>
    <Pressable role="checkbox" aria-checked={checked} aria-label={item.name} style={styles.box} onPress={onCheck}>
      <CheckIcon selected={checked} />
    </Pressable>
    <View style={styles.card}>
      <FixPointInspectionListCell item={item} readOnly />
    </View>
  </View>
);

/**
 * The card fills what the box leaves free, and its negative margin draws it 12 units back towards
 * the box.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  box: { width: size.target, alignItems: 'center', justifyContent: 'center' },
  card: { flex: 1, marginLeft: -12 },
});
