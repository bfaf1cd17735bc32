import { FlatList, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { TouchTarget } from '../TouchTarget';

interface Props<T> {
  data?: T[];
  numColumns?: number;
  getItemText?: (item: T) => string;
  isSelected?: (item: T) => boolean;
  onItemSelected?: (item: T) => void;
}

/** Fills the last row with empty cells, so that its tags are as wide as the others. */
const filled = <T,>(data: T[], columns: number): (T | null)[] =>
  data.length === 0 ? [] : [...data, ...Array<null>(columns - (data.length % columns)).fill(null)];

/** A grid of rounded tags. The caller stores which ones are selected. */
export function SelectableGridView<T>(props: Props<T>) {
  const { data = [], numColumns = 1, getItemText, isSelected, onItemSelected } = props;
  return (
    <FlatList
      // `FlatList` cannot change its number of columns, so use a new one.
      key={numColumns}
      data={filled(data, numColumns)}
      numColumns={numColumns}
      keyExtractor={(_, index) => String(index)}
      style={styles.grid}
      renderItem={({ item }) => {
        if (item === null) return <View style={styles.filler} />;
        const selected = isSelected?.(item) === true;
        return (
          <TouchTarget
            reach={{ y: 5 }}
            role="button"
            aria-pressed={selected}
            style={[
              styles.tag,
              selected && { backgroundColor: AppTheme.primaryColor, borderColor: AppTheme.primaryColor },
            ]}
            onPress={() => onItemSelected?.(item)}
          >
            <AppText style={[styles.text, selected && styles.selected]}>{getItemText?.(item) ?? ''}</AppText>
          </TouchTarget>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  grid: { marginHorizontal: 11 },
  /** The same margins and padding as a tag. */
  filler: { flex: 1, marginHorizontal: 9, paddingHorizontal: 9 },
  tag: {
    minWidth: 0,
    flex: 1,
    minHeight: 36,
    marginHorizontal: 9,
    marginVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: '#e9e9e9',
    borderRadius: 18,
    backgroundColor: color.white,
  },
  text: { fontSize: font.title, textAlign: 'center' },
  selected: { color: color.white },
});
