import { isValidElement, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { type DayBounds, withinDays } from '#/core/days';
import { t } from '#/core/i18n';
import { FootBar } from '../buttons/FootBar';
import { QRNActionSheet } from '../sheets/QRNActionSheet';
import { SheetTitle } from '../sheets/SheetTitle';
import { Calendar } from './Calendar';
import { MonthGrid } from './MonthGrid';
import { TimeColumns } from './TimeColumns';

export type DatePickerMode = 'date' | 'month' | 'datetime';

interface DatePickerOptions extends DayBounds {
  /** "date" returns a day at midnight, "month" the first day of a month, and "datetime" a day with a time. */
  mode?: DatePickerMode;
  /** The initial choice. Moved into the allowed range if necessary. */
  value?: Date | null;
  /** A text, or a view such as a row of quick choices. */
  title?: ReactNode;
  onPick: (date: Date) => void;
  /** Adds a button to clear an optional date. */
  onClear?: () => void;
}

const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());

function DatePickerSheet({ mode = 'date', value, min, max, title, onPick, onClear }: DatePickerOptions) {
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
  const end = (work: () => void) => () => {
    QRNActionSheet.close();
    work();
  };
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
      <FootBar
        inSheet
        actions={[
          ...(onClear ? [{ text: t('清除'), onPress: end(onClear) }] : []),
          { text: t('确定'), tone: 'main', onPress: end(() => onPick(result)) },
        ]}
      />
    </>
  );
}

/** Lets the user choose a day, a month, or a day with a time. */
export const openDatePicker = (options: DatePickerOptions): void => {
  const { title } = options;
  QRNActionSheet.show(<DatePickerSheet {...options} />, typeof title === 'string' ? title : t('请选择日期'));
};

export const closeDatePicker = QRNActionSheet.close;

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
});
