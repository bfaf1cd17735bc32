import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { formatDate, toDate } from '#/core/date';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { type DateRangeItem, pickRangeEnd } from '../rows/filterItems';
import { Calendar } from './Calendar';

interface Props {
  item: DateRangeItem;
  onItemChange: (item: DateRangeItem) => void;
}

/** The calendar changes only the day, so keep the time of the edited date. */
const onDay = (day: Date, time: Date) => new Date(day).setHours(time.getHours(), time.getMinutes(), time.getSeconds());

/** A start and an end date. A tap on one of them opens its calendar. */
export function FilterDateRangeView({ item, onItemChange }: Props) {
  const [start, end] = item.items;
  const [editing, setEditing] = useState<0 | 1 | null>(null);
  // The record is changed in place, so the view has to be rendered explicitly.
  const [, setChanges] = useState(0);
  if (item.hide) return null;

  const pick = (side: 0 | 1, time: number) => {
    pickRangeEnd(item, side, time);
    setChanges((count) => count + 1);
    onItemChange(item);
  };
  const box = (side: 0 | 1) => {
    const { value, showName } = item.items[side];
    const isEdited = editing === side;
    return (
      <Pressable
        role="button"
        aria-label={value === null ? showName : `${showName} ${formatDate(value, 'yyyy-MM-dd')}`}
        aria-expanded={isEdited}
        style={[styles.box, isEdited && { borderColor: AppTheme.btnPrimaryColor }]}
        onPress={() => {
          setEditing(isEdited ? null : side);
          if (value === null) pick(side, Date.now());
        }}
      >
        <AppText style={[styles.text, isEdited && { color: AppTheme.btnPrimaryColor }]}>
          {value === null ? showName : formatDate(value, 'yyyy-MM-dd')}
        </AppText>
      </Pressable>
    );
  };
  const edited = editing === null ? null : toDate(item.items[editing].value);
  return (
    <View>
      <View style={styles.boxes}>
        {box(0)}
        <View style={styles.dash} />
        {box(1)}
      </View>
      {editing !== null && (
        <Calendar
          // A new calendar for each date, so that it starts with the month of that date.
          key={editing}
          value={edited ?? new Date()}
          min={editing === 1 ? start.value : null}
          max={editing === 0 ? end.value : null}
          onPick={(day) => pick(editing, onDay(day, edited ?? new Date()))}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', alignItems: 'center', marginBottom: 8 },
  box: {
    flex: 1,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: 4,
  },
  text: { color: color.textSecond, fontSize: font.body },
  dash: { width: 10, height: 1, marginHorizontal: 8, backgroundColor: color.textSecond },
});
