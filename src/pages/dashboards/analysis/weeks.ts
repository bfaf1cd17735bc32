import { addDay, formatDate } from '#/core/date';

/** A span of days for a report, as texts; the last one named is not part of it. */
export interface Period {
  showText: string;
  startTime: string;
  endTime: string;
  /** Reports are written for whole weeks only. */
  isWeek: boolean;
}

const DAYS = 7;
const text = (date: Date) => formatDate(date, 'yyyy-MM-dd');

/** Weeks run from Saturday to Friday. */
export function weekOf(day: Date, weeksBefore = 0): Period {
  const sinceSaturday = (day.getDay() + 1) % DAYS;
  const first = day.getDate() - sinceSaturday - weeksBefore * DAYS;
  const dayAfter = (days: number) => new Date(day.getFullYear(), day.getMonth(), first + days);
  return {
    showText: `${formatDate(dayAfter(0), 'MM.dd')} - ${formatDate(dayAfter(DAYS - 1), 'MM.dd')}`,
    startTime: text(dayAfter(0)),
    endTime: text(dayAfter(DAYS)),
    isWeek: true,
  };
}

export const freePeriod = (first: Date, last: Date): Period => ({
  showText: `${formatDate(first, 'MM.dd')} - ${formatDate(last, 'MM.dd')}`,
  startTime: text(first),
  endTime: addDay(last),
  isWeek: false,
});

/** From the first day of a year until a day of it. */
export const yearUntil = (day: Date): Period => ({
  showText: text(day),
  startTime: text(new Date(day.getFullYear(), 0, 1)),
  endTime: addDay(day),
  isWeek: false,
});

export const lastDayOf = ({ endTime }: Period): string => addDay(endTime, -1);
