/*
 * Shows one month with a bar for stepping through the months, and switches to a grid of months
 * when the title is pressed. The shown month is state of its own, so stepping does not change the
 * chosen `value`, while a new `value` moves the month. The view of the days is imported on first
 * use and kept for later calendars. Until then a loading view stands in its place, or an error
 * view that starts the import again when pressed.
 */
import { type ComponentType, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type DayBounds, outsideDays, withinDays } from '#/core/days';
import { t } from '#/core/i18n';
import { size } from '#/core/tokens';
import { NoDataView } from '../NoDataView';
import { LoadingView } from '../overlay/LoadingView';
import type { MonthDaysProps } from './MonthDays';
import { MonthGrid } from './MonthGrid';
import { PeriodBar } from './PeriodBar';

interface Props extends DayBounds {
  value: Date | null;
  /** Called with the chosen day at midnight. */
  onPick: (day: Date) => void;
}

/**
 * Shared by all calendars, so one that is mounted after the import shows its days in the first
 * render.
 */
let loaded: ComponentType<MonthDaysProps> | undefined;

/** Loads the code of the month view once. If that fails, `load` tries again. */
function useMonthDays() {
  // A component is itself a function, and React would call it as an initializer or updater. The
  // wrapping function here and in `load` makes React store it instead.
  const [MonthDays, setMonthDays] = useState(() => loaded);
  const [failed, setFailed] = useState(false);
  const load = useCallback(() => {
    setFailed(false);
    import('./MonthDays').then(
      (module) => {
        loaded = module.default;
        setMonthDays(() => module.default);
      },
      () => setFailed(true),
    );
  }, []);
  useEffect(() => {
    if (!loaded) load();
  }, [load]);
  return { MonthDays, failed, load };
}

/** A calendar of one month, from which the user chooses a day. */
export function Calendar({ value, min, max, onPick }: Props) {
  const bounds = { min, max };
  const [month, setMonth] = useState(() => withinDays(value ?? new Date(), bounds));
  const [choosesMonth, setChoosesMonth] = useState(false);
  const { MonthDays, failed, load } = useMonthDays();
  const [shownFor, setShownFor] = useState(value?.getTime());
  // Set during rendering, so that the old month is not drawn first. Times are compared, not
  // objects, so a new `Date` with the same time keeps the month the user has stepped to. A cleared
  // value keeps it too.
  if (shownFor !== value?.getTime()) {
    setShownFor(value?.getTime());
    if (value) setMonth(value);
  }

  if (choosesMonth) {
    const pickMonth = (first: Date) => {
      // The grid returns the first of the month, which can lie before `min` although later days of
      // that month are allowed.
      setMonth(withinDays(first, bounds));
      setChoosesMonth(false);
    };
    return (
      <View style={styles.calendar}>
        <MonthGrid value={month} {...bounds} onPick={pickMonth} />
      </View>
    );
  }
  // `number` counts from 0. Day 0 is the last day of the month before, and `Date` carries over the
  // year: for January 2027 the arrows test 31 December 2026 and 1 February 2027. The nearest day
  // of each neighbour is enough to tell whether it has an allowed day.
  const [year, number] = [month.getFullYear(), month.getMonth()];
  return (
    <View style={styles.calendar}>
      <PeriodBar
        title={t('{{year}}年{{month}}月', { year, month: number + 1 })}
        back={t('上个月')}
        forward={t('下个月')}
        canGoBack={outsideDays(new Date(year, number, 0), bounds) === 0}
        canGoForward={outsideDays(new Date(year, number + 1, 1), bounds) === 0}
        onStep={(step) => setMonth(withinDays(new Date(year, number + step, 1), bounds))}
        onTitlePress={() => setChoosesMonth(true)}
      />
      <View style={styles.days}>
        {MonthDays && <MonthDays month={month} value={value} {...bounds} onPick={onPick} />}
        {!MonthDays &&
          (failed ? <NoDataView type="TYPE_NETWORK_ERROR" onPress={load} /> : <LoadingView type="simple" />)}
      </View>
    </View>
  );
}

/**
 * Space for seven rows of days and the bar is reserved, so the height does not collapse while the
 * days load.
 */
const styles = StyleSheet.create({
  calendar: { width: '100%', maxWidth: 420, alignSelf: 'center', minHeight: 8 * size.target, paddingHorizontal: 8 },
  days: { minHeight: 7 * size.target },
});
