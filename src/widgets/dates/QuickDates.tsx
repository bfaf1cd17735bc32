/*
 * Draws a wrapping row of buttons and hands the date behind the pressed one to `onPick`. A
 * `QuickDate` is turned into a `Date` only at the press, so an offset counts from the day of the
 * press and not from the day of drawing. The labels double as React keys, so they must differ
 * within one list.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { dayFromToday } from '#/core/days';
import { font, size } from '#/core/tokens';
import { AppText } from '../AppText';

export interface QuickDate {
  label: string;
  /** The number of days from today for the type "dayOffset", else the date itself. */
  value: number | string | Date;
  type?: string;
  convertDate?: (quick: QuickDate) => Date;
}

function quickDateValue(quick: QuickDate): Date {
  // A converter wins over `type` and `value`, which are then not looked at here.
  if (quick.convertDate) return quick.convertDate(quick);
  const { type = 'dayOffset', value } = quick;
  // Both 3 and "3" give three days from today. Text that starts with no number parses to NaN,
  // which becomes offset 0.
  if (type === 'dayOffset') return dayFromToday(Number.parseInt(String(value), 10) || 0);
  return value instanceof Date ? value : new Date(value);
}

/** Quick choices above a calendar, such as "today" and "in three days". */
export function QuickDates({ items, onPick }: { items: QuickDate[]; onPick: (date: Date) => void }) {
  return (
    <View style={styles.bar}>
      {items.map((quick) => (
        <Pressable
          key={quick.label}
          role="button"
          style={styles.choice}
          onPress={(event) => {
            event.preventDefault();
            onPick(quickDateValue(quick));
          }}
        >
          <AppText style={styles.text}>{quick.label}</AppText>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  choice: { minWidth: size.target, minHeight: size.target, justifyContent: 'center', paddingHorizontal: 12 },
  text: { color: '#00baf3', fontSize: font.value },
});
