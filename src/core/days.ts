import { compareDay, type Time, toDate } from './date';

/** Local midnight, a number of days away from today. */
export function dayFromToday(days: number): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days);
}

/** Whole days from today: 0 for today, negative for the past. */
export const daysFromToday = (time: Time): number => compareDay(new Date(), time);

/** First and last day that may be chosen; either may be open. */
export interface DayBounds {
  min?: Time;
  max?: Time;
}

/** -1 for a time before the first allowed day, 1 after the last one, 0 in between. */
export function outsideDays(time: Time, { min, max }: DayBounds): -1 | 0 | 1 {
  if (min && compareDay(min, time) < 0) return -1;
  return max && compareDay(time, max) < 0 ? 1 : 0;
}

/** The nearest time within the allowed days. */
export function withinDays(time: Date, bounds: DayBounds): Date {
  const side = outsideDays(time, bounds);
  return (side !== 0 && toDate(side < 0 ? bounds.min : bounds.max)) || time;
}
