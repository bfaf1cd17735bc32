import { compareDay, type Time, toDate } from './date';

/** Local midnight of today plus a number of days. */
export function dayFromToday(days: number): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days);
}

/** Number of days from today: 0 for today, negative for the past. */
export const daysFromToday = (time: Time): number => compareDay(new Date(), time);

/** First and last day that can be chosen. Either may be missing. */
export interface DayBounds {
  min?: Time;
  max?: Time;
}

/** Returns -1 for a time before the first allowed day, 1 after the last one, otherwise 0. */
export function outsideDays(time: Time, { min, max }: DayBounds): -1 | 0 | 1 {
  if (min && compareDay(min, time) < 0) return -1;
  return max && compareDay(time, max) < 0 ? 1 : 0;
}

/** Returns the nearest allowed time. */
export function withinDays(time: Date, bounds: DayBounds): Date {
  const side = outsideDays(time, bounds);
  return (side !== 0 && toDate(side < 0 ? bounds.min : bounds.max)) || time;
}
