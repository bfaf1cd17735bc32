import { t } from './i18n';

/** Milliseconds from the server (number or text), a day as "yyyy-MM-dd", or a date from a picker. */
export type Time = number | string | Date | null | undefined;

/** Parses a time in the device's time zone. A day without a time is its local midnight. */
export function toDate(time: Time): Date | null {
  if (time === null || time === undefined || time === '') return null;
  if (typeof time !== 'string') return valid(new Date(time));
  if (/^-?\d+$/.test(time)) return valid(new Date(Number(time)));
  const day = /^(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})$/.exec(time);
  if (day) return valid(new Date(Number(day[1]), Number(day[2]) - 1, Number(day[3])));
  // Only browsers are sure to read a time after a space.
  return valid(new Date(time.replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d(:\d\d)?)$/, '$1T$2')));
}

const valid = (date: Date): Date | null => (Number.isNaN(date.getTime()) ? null : date);

export const twoDigits = (value: number | string): string => String(value).padStart(2, '0');

/**
 * Replaces yyyy, MM, dd, hh (0 to 23), mm and ss, and copies everything else. Returns an empty text without a time.
 * Patterns that contain Chinese are translated.
 */
export function formatDate(time: Time, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  const date = toDate(time);
  if (!date) return '';
  const fields: Record<string, string> = {
    yyyy: String(date.getFullYear()).padStart(4, '0'),
    MM: twoDigits(date.getMonth() + 1),
    dd: twoDigits(date.getDate()),
    hh: twoDigits(date.getHours()),
    mm: twoDigits(date.getMinutes()),
    ss: twoDigits(date.getSeconds()),
  };
  const shown = pattern.includes('年') ? t(pattern) : pattern;
  return shown.replace(/yyyy|MM|dd|hh|mm|ss/g, (field) => fields[field] ?? field);
}

const moved = (date: Date, days: number): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** Today plus a number of days, as "yyyy-MM-dd". */
export const getDay = (offset: number | string = 0): string =>
  formatDate(moved(new Date(), Number(offset)), 'yyyy-MM-dd');

/**
 * The next day as "yyyy-MM-dd". Date filters use it as their end, to include the last day. With -1, converts such an
 * end back to the last day.
 */
export function addDay(time: Time, days: 1 | -1 = 1): string {
  const date = toDate(time);
  return date ? formatDate(moved(date, days), 'yyyy-MM-dd') : '';
}

/** Number of days from the first to the second date, ignoring the time. 0 if one is missing. */
export function compareDay(first: Time, second: Time): number {
  const [from, to] = [toDate(first), toDate(second)];
  if (!from || !to) return 0;
  return Math.round((moved(to, 0).getTime() - moved(from, 0).getTime()) / 86_400_000);
}

export const DateUtil = {
  formatDate,
  getDay,
  /** Formats a month or day with two digits. */
  doHandleMonth: twoDigits,
  /** Returns the milliseconds that the statistics API expects. */
  getTime: (time: Time): number | undefined => toDate(time)?.getTime(),
};
