import type { Time } from '#/core/date';
import { dayFromToday, daysFromToday } from '#/core/days';

/** A deadline as a count of days in which today is the first; 0 for a date that has passed. */
export const countWithToday = (date: Time): number => Math.max(0, daysFromToday(date) + 1);

export const dateOfCount = (count: number): Date | null => (count < 0 ? null : dayFromToday(count - 1));

/** A deadline as a count of days; `dayOffset` 1 counts today as the first, 0 begins with tomorrow. */
export const countWithOffset = (date: Time, dayOffset: number): number =>
  date ? Math.max(0, daysFromToday(date) + dayOffset) : 0;

/** A deadline must not have passed; without an offset for today it begins tomorrow. */
export const isDeadline = (days: number, dayOffset?: number): boolean => (dayOffset === 0 ? days > 0 : days >= 0);
