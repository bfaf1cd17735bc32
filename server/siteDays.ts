import type { Context } from './context';

/** Converts days such as "2026-01-10" and times in milliseconds to milliseconds. */
export const toTime = (day: number | string) =>
  typeof day === 'number' ? day : new Date(/^\d+$/.test(day) ? Number(day) : day.replaceAll('-', '/')).getTime();

/** The same for optional values. */
export const timeOf = (day: unknown) => (day ? toTime(day as number | string) || undefined : undefined);

/** The day of a time, as "2026-01-10". */
export const dayText = (time: number | Date) => {
  const date = new Date(time);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
};

/** True if a time is within the days in the query. `endTime` is the day after the last one. */
export function within(context: Context, time: number) {
  const [from, until] = ['startTime', 'endTime'].map((name) => context.query(name));
  return !(from && time < toTime(from)) && !(until && time >= toTime(until));
}
