/*
 * Shows one scrolling radio group for each level of places, side by side. It keeps no state: a tap
 * reports the level and value, and the parent passes back the new choice and columns.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { type Id, sameId } from '#/core/ids';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import type { PlaceChoice, PlaceColumn } from './places';

interface Props {
  columns: PlaceColumn[];
  choice: PlaceChoice;
  onChoose: (level: number, value: Id) => void;
}

/** Columns of places to choose from, shown over the photo. */
export const PlacePanel = ({ columns, choice, onChoose }: Props) => (
  <View style={styles.panel}>
    {columns.map(({ level, entries }) => (
      <ScrollView key={level} role="radiogroup" style={styles.column}>
        {entries.map(({ value, label }) => {
          // The choice is indexed by the column's level, not by its position in the array.
          const isChosen = sameId(choice[level], value);
          return (
            <Pressable
              key={value}
              role="radio"
              aria-checked={isChosen}
              style={styles.entry}
              onPress={() => onChoose(level, value)}
            >
              <AppText numberOfLines={1} style={[styles.text, isChosen && styles.chosen]}>
                {label}
              </AppText>
            </Pressable>
          );
        })}
      </ScrollView>
    ))}
  </View>
);

/**
 * The top offset leaves room for the bar that opens and closes the panel, which SimpleCameraPage
 * gives the same height, so change both together. Columns shrink when they do not fit: on a screen
 * 360 wide, four need 4 * 92 + 10 = 378 and get 87.5 each.
 */
const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: size.target,
    bottom: 0,
    left: 0,
    maxWidth: '100%',
    flexDirection: 'row',
    paddingVertical: 12,
    paddingRight: 10,
    borderBottomRightRadius: 24,
    // Dark enough to read the names over any photo, also in sunlight.
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
  },
  column: { width: 92, flexShrink: 1 },
  entry: { minHeight: size.target, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
  text: { fontSize: font.value, color: color.white },
  chosen: { color: '#00BAF3', fontWeight: 'bold' },
});
