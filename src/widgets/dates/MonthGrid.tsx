/*
 * Shows the months of one year as buttons below a bar that steps through the years. The year is
 * local state, and a press on a month reports its first day to the caller, which owns the chosen
 * value. The limits are compared by whole months, both for the buttons and for the arrows of the
 * bar.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { toDate } from '#/core/date';
import type { DayBounds } from '#/core/days';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { asCurrent } from '../asCurrent';
import { PeriodBar } from './PeriodBar';

interface Props extends DayBounds {
  value: Date | null;
  /** Called with the first day of the month. */
  onPick: (month: Date) => void;
}

/**
 * Numbers the months without gaps across years, so they can be compared as integers: December 2026
 * is 2026 * 12 + 11 = 24323 and January 2027 is 24324.
 */
const monthNumber = (date: Date) => date.getFullYear() * 12 + date.getMonth();

/** The twelve months of a year, from which the user chooses one. */
export function MonthGrid({ value, min, max, onPick }: Props) {
  // Read from `value` on mounting only. A later `value` moves the mark but not the shown year.
  const [year, setYear] = useState((value ?? new Date()).getFullYear());
  const [from, to] = [toDate(min), toDate(max)];
  // A missing limit does not restrict. A month that is only partly in range is allowed: with `min`
  // on 15 March, March can be chosen although `onPick` then gets 1 March, so the caller has to
  // handle a day before `min`.
  const allowed = (month: number) => (!from || month >= monthNumber(from)) && (!to || month <= monthNumber(to));
  // The arrows test the nearest month of the next page: `year * 12 - 1` is December of the year
  // before, and `(year + 1) * 12` is January of the year after.
  return (
    <View>
      <PeriodBar
        title={t('{{year}}年', { year })}
        back={t('上一年')}
        forward={t('下一年')}
        canGoBack={allowed(year * 12 - 1)}
        canGoForward={allowed((year + 1) * 12)}
        onStep={(step) => setYear(year + step)}
      />
      <View style={styles.grid}>
        {Array.from({ length: 12 }, (_, month) => {
          const date = new Date(year, month, 1);
          // The day and time of `value` do not matter here, only its year and month.
          const selected = !!value && monthNumber(value) === monthNumber(date);
          const enabled = allowed(monthNumber(date));
          return (
            <Pressable
              key={date.getTime()}
              role="button"
              {...asCurrent(selected)}
              disabled={!enabled}
              style={[styles.month, selected && { backgroundColor: AppTheme.btnPrimaryColor }]}
              onPress={() => onPick(date)}
            >
              <AppText style={[styles.text, !enabled && styles.disabled, selected && styles.selected]}>
                {t('{{month}}月', { month: month + 1 })}
              </AppText>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * A width of 25% puts four months in a row, so a year takes three rows.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  month: {
    width: '25%',
    minHeight: size.target + 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.card,
  },
  text: { fontSize: font.value },
  disabled: { color: color.buttonDisabled },
  selected: { color: color.white },
});
