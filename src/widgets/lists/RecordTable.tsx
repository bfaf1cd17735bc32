/*
 * Draws records as a table. The header and the rows are separate components that have only the
 * column definitions and the styles in common. Each row divides its own width by the shares, so
 * titles and values line up only if both components get the same columns.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '../AppText';

export interface Column<T> {
  /**
   * Also the React key of the cell, so it must be unique within a table.
   */
  title: string;
  /** Relative width of the column. The default is 1. */
  share?: number;
  /**
   * Null and undefined leave the cell empty, but it keeps its width. 0 is shown.
   */
  text: (record: T) => string | number | null | undefined;
  color?: (record: T) => string | undefined;
}

interface HeadProps {
  /**
   * Without the functions that take a record, columns for any type of record fit here.
   */
  columns: readonly Pick<Column<never>, 'title' | 'share'>[];
}

/** The column titles of a table. Pass it to the list as its header. */
export const TableHead = ({ columns }: HeadProps) => (
  <View style={[styles.row, styles.head]}>
    {columns.map(({ title, share = 1 }) => (
      <AppText key={title} style={[styles.cell, styles.title, { flex: share }]}>
        {title}
      </AppText>
    ))}
  </View>
);

interface RowProps<T> {
  columns: readonly Column<T>[];
  record: T;
  onPress?: () => void;
}

/** A record as a row of the table below `TableHead`. */
export function TableRow<T>({ columns, record, onPress }: RowProps<T>) {
  // With shares 2, 1 and 1, the cells get 50, 25 and 25 percent of the width inside the row's
  // padding.
  const cells = columns.map(({ title, share = 1, text, color: tint }) => (
    <AppText key={title} style={[styles.cell, { flex: share }, { color: tint?.(record) ?? color.text }]}>
      {text(record) ?? ''}
    </AppText>
  ));
  // Without an action, the row must not have the role of a button.
  if (!onPress) return <View style={styles.row}>{cells}</View>;
  return (
    <Pressable role="button" style={({ pressed }) => [styles.row, pressed && styles.pressed]} onPress={onPress}>
      {cells}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.card,
    backgroundColor: color.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  head: { minHeight: size.target, backgroundColor: color.page },
  pressed: { backgroundColor: color.line },
  cell: { paddingHorizontal: 4, paddingVertical: 8, fontSize: font.body, textAlign: 'center' },
  title: { color: color.textSecond, fontWeight: 'bold' },
});
