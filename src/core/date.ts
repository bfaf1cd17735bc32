import { t } from './i18n';

/** Milliseconds as the server sends them (number or text), a day as "yyyy-MM-dd", or a picked date. */
export type Time = number | string | Date | null | undefined;

/** Reads a time in the device's time zone; a day without a time is its local midnight. */
export function toDate(time: Time): Date | null {
  if (time === null || time === undefined || time === '') return null;
  if (typeof time !== 'string') return valid(new Date(time));
  if (/^-?\d+$/.test(time)) return valid(new Date(Number(time)));
  const day = /^(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})$/.exec(time);
  return valid(day ? new Date(Number(day[1]), Number(day[2]) - 1, Number(day[3])) : new Date(time));
}

const valid = (date: Date): Date | null => (Number.isNaN(date.getTime()) ? null : date);

export const twoDigits = (value: number | string): string => String(value).padStart(2, '0');

/**
 * yyyy, MM, dd, hh (0 to 23), mm and ss are filled in, all else is copied; no time gives an empty text. A pattern with
 * words has its own form in other languages.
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

/** Today moved by a number of days, as "yyyy-MM-dd". */
export const getDay = (offset: number | string = 0): string =>
  formatDate(moved(new Date(), Number(offset)), 'yyyy-MM-dd');

/**
 * The day after, as "yyyy-MM-dd": the end of a date filter that includes its last day. With -1 the way back, from such
 * an end to the last day.
 */
export function addDay(time: Time, days: 1 | -1 = 1): string {
  const date = toDate(time);
  return date ? formatDate(moved(date, days), 'yyyy-MM-dd') : '';
}

/** Whole days from the first to the second day, whatever the hour; 0 when one is missing. */
export function compareDay(first: Time, second: Time): number {
  const [from, to] = [toDate(first), toDate(second)];
  if (!from || !to) return 0;
  return Math.round((moved(to, 0).getTime() - moved(from, 0).getTime()) / 86_400_000);
}

export const DateUtil = {
  formatDate,
  getDay,
  /** A month or day number as two digits. */
  doHandleMonth: twoDigits,
  /** A date in milliseconds, as the statistics ask for it. */
  getTime: (time: Time): number | undefined => toDate(time)?.getTime(),
};
