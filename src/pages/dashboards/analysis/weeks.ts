import { addDay, formatDate } from '#/core/date';

/** The days of a report, as texts. The end date is not included. */
export interface Period {
  showText: string;
  startTime: string;
  endTime: string;
  /** Reports can be written only for whole weeks. */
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

/** The days from the beginning of the year up to and including this day. */
export const yearUntil = (day: Date): Period => ({
  showText: text(day),
  startTime: text(new Date(day.getFullYear(), 0, 1)),
  endTime: addDay(day),
  isWeek: false,
});

export const lastDayOf = ({ endTime }: Period): string => addDay(endTime, -1);
