import { createContext, useCallback, useContext, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import DateTimePicker, { type CalendarComponents, type CalendarDay, type DateType } from 'react-native-ui-datepicker';
import { compareDay, formatDate, toDate } from '#/core/date';
import { type DayBounds, daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';

const inLocale = Date.prototype.toLocaleString;

/**
 * The calendar library writes local times as text and reads them back. Some engines write midnight as 24:00, which it
 * reads as the next day, so it gets a text that does not depend on the engine.
 */
Date.prototype.toLocaleString = function (locale?: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions) {
  const isForLibrary = locale === 'en-US' && options && 'timeZone' in options && !options.timeZone;
  return isForLibrary ? formatDate(this) : inLocale.call(this, locale, options);
};

export interface MonthDaysProps extends DayBounds {
  /** Any day in the month to show. */
  month: Date;
  value: Date | null;
  onPick: (day: Date) => void;
}

/** The days of one month. The calendar library is large, so it is loaded when the first picker opens. */
export default function MonthDays({ month, value, min, max, onPick }: MonthDaysProps) {
  const bounds = useMemo(() => ({ minDate: toDate(min) ?? undefined, maxDate: toDate(max) ?? undefined }), [min, max]);
  const pick = useCallback(
    ({ date }: { date: DateType }) => {
      if (date instanceof Date) onPick(date);
    },
    [onPick],
  );
  return (
    <ChosenDay value={value}>
      <DateTimePicker
        mode="single"
        locale="zh"
        hideHeader
        // The library uses `date` only for the month to show. `DayFace` marks the chosen day.
        date={month}
        {...bounds}
        onChange={pick}
        containerHeight={7 * size.target}
        components={faces}
      />
    </ChosenDay>
  );
}

const ChosenDay = createContext<Date | null>(null);

function DayFace({ day }: { day: CalendarDay }) {
  const chosen = useContext(ChosenDay);
  // Typed as a string, but the library passes an object that only `Date` can read.
  const date = new Date(day.date);
  const selected = !!chosen && compareDay(chosen, date) === 0;
  const today = daysFromToday(date) === 0;
  return (
    <View
      style={[
        styles.day,
        today && { borderColor: AppTheme.btnPrimaryColor },
        selected && { backgroundColor: AppTheme.btnPrimaryColor },
      ]}
    >
      <AppText
        maxFontSizeMultiplier={1}
        style={[styles.number, day.isDisabled && styles.disabled, selected && styles.selected]}
      >
        {day.text}
      </AppText>
    </View>
  );
}

const faces: CalendarComponents = {
  Day: (day) => <DayFace day={day} />,
  Weekday: ({ name }) => <AppText style={styles.weekday}>{t(name.min)}</AppText>,
};

const styles = StyleSheet.create({
  weekday: { color: color.textSecond, fontSize: font.note },
  day: {
    width: 38,
    height: 38,
    borderRadius: 19,
    borderWidth: 1,
    borderColor: 'transparent',
    alignItems: 'center',
    justifyContent: 'center',
  },
  number: { fontSize: font.value },
  disabled: { color: color.buttonDisabled },
  selected: { color: color.white },
});
