/*
 * Draws two scrolling lists, hours and minutes, and reports each pick as a complete new `Date`.
 * The chosen time lives in the caller: a pick goes up through `onPick`, and the highlight moves
 * once the caller passes the new `value` down. Each list scrolls itself only once, after mounting.
 */
import { useEffect, useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { twoDigits } from '#/core/date';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';

interface ColumnProps {
  label: string;
  count: number;
  value: number;
  onPick: (value: number) => void;
}

function Column({ label, count, value, onPick }: ColumnProps) {
  const list = useRef<ScrollView>(null);
  // Keeps the value of the first render, so that the list does not jump under the finger when a
  // pick changes `value`.
  const first = useRef(value);
  useEffect(() => {
    // Rows are `size.target` high and three are visible. For the value 9, the list starts at row
    // 8, which puts 9 in the middle.
    list.current?.scrollTo({ y: (first.current - 1) * size.target, animated: false });
  }, []);
  return (
    <View role="radiogroup" aria-label={label}>
      <ScrollView ref={list} style={styles.column} showsVerticalScrollIndicator={false}>
        {Array.from({ length: count }, (_, number) => {
          // The index is the value itself: a count of 24 gives 0 to 23.
          const selected = number === value;
          return (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the index is the hour or minute
              key={number}
              role="radio"
              aria-checked={selected}
              style={[styles.number, selected && { backgroundColor: AppTheme.btnPrimaryColor }]}
              onPress={() => onPick(number)}
            >
              <AppText style={[styles.text, selected && styles.selected]}>{twoDigits(number)}</AppText>
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const colon = ':';

/** Lists for the hour and the minute. */
export function TimeColumns({ value, onPick }: { value: Date; onPick: (time: Date) => void }) {
  const change = (hours: number, minutes: number) => {
    // Works on a copy, because `setHours` changes its object and `value` belongs to the caller.
    // The day stays the same.
    const time = new Date(value);
    // Seconds and milliseconds are dropped: 14:35:20 with the hour 9 picked becomes 9:35:00.
    time.setHours(hours, minutes, 0, 0);
    onPick(time);
  };
  const [hours, minutes] = [value.getHours(), value.getMinutes()];
  return (
    <View style={styles.columns}>
      <Column label={t('时')} count={24} value={hours} onPick={(picked) => change(picked, minutes)} />
      <AppText style={styles.text}>{colon}</AppText>
      <Column label={t('分')} count={60} value={minutes} onPick={(picked) => change(hours, picked)} />
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
  column: { height: 3 * size.target, width: 72, flexGrow: 0 },
  number: { height: size.target, alignItems: 'center', justifyContent: 'center', borderRadius: radius.card },
  text: { fontSize: font.value },
  selected: { color: color.white },
});
