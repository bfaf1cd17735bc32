import { isValidElement, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type DayBounds, withinDays } from '#/core/days';
import { t } from '#/core/i18n';
import { ActionButton } from '../buttons/ActionButton';
import { QRNActionSheet } from '../sheets/QRNActionSheet';
import { SheetTitle } from '../sheets/SheetTitle';
import { Calendar } from './Calendar';
import { MonthGrid } from './MonthGrid';
import { TimeColumns } from './TimeColumns';

export type DatePickerMode = 'date' | 'month' | 'datetime';

interface DatePickerOptions extends DayBounds {
  /** A day (at midnight), a month (at its first day) or a day with a time. */
  mode?: DatePickerMode;
  /** Chosen at the start; moved into the allowed days. */
  value?: Date | null;
  /** A text, or a view such as a row of quick choices. */
  title?: ReactNode;
  onPick: (date: Date) => void;
}

const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());

function DatePickerSheet({ mode = 'date', value, min, max, title, onPick }: DatePickerOptions) {
  const [date, setDate] = useState(() => withinDays(value ?? new Date(), { min, max }));
  const bounds = { min, max };
  const pickDay = (day: Date) => {
    const next = new Date(day);
    next.setHours(date.getHours(), date.getMinutes(), 0, 0);
    setDate(next);
  };
  const result = { date: midnight(date), month: new Date(date.getFullYear(), date.getMonth(), 1), datetime: date }[
    mode
  ];
  return (
    <>
      <SheetTitle title={isValidElement(title) ? null : String(title ?? '')} onClose={QRNActionSheet.close} />
      <ScrollView style={styles.body}>
        {isValidElement(title) && title}
        {mode === 'month' ? (
          <MonthGrid value={date} {...bounds} onPick={setDate} />
        ) : (
          <Calendar value={date} {...bounds} onPick={pickDay} />
        )}
        {mode === 'datetime' && <TimeColumns value={date} onPick={setDate} />}
      </ScrollView>
      <View style={styles.foot}>
        <ActionButton
          text={t('确定')}
          isDisabled={() => false}
          onPress={() => {
            QRNActionSheet.close();
            onPick(result);
          }}
        />
      </View>
    </>
  );
}

/** Lets the user choose a day, a month, or a day with a time, from any row or button. */
export const openDatePicker = (options: DatePickerOptions): void =>
  QRNActionSheet.show(<DatePickerSheet {...options} />);

export const closeDatePicker = QRNActionSheet.close;

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
  foot: { padding: 12 },
});
