import type { Time } from '#/core/date';
import { dayFromToday, daysFromToday } from '#/core/days';

/** Converts a deadline to a number of days, with today as 1. A past date is 0. */
export const countWithToday = (date: Time): number => Math.max(0, daysFromToday(date) + 1);

export const dateOfCount = (count: number): Date | null => (count < 0 ? null : dayFromToday(count - 1));

/** Converts a deadline to a number of days. `dayOffset` 1 counts today as the first day, 0 starts with tomorrow. */
export const countWithOffset = (date: Time, dayOffset: number): number =>
  date ? Math.max(0, daysFromToday(date) + dayOffset) : 0;

/**
 * Whether a number of days from today is a valid deadline: not in the past, and with `dayOffset` 0 not today either.
 */
export const isDeadline = (days: number, dayOffset?: number): boolean => (dayOffset === 0 ? days > 0 : days >= 0);
