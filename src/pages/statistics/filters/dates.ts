import { formatDate, getDay } from '#/core/date';
import { t } from '#/core/i18n';

export type DateEnd = 'DATE_START' | 'DATE_END';

/** The last days, or a range. In a range, `choice` is the end that was picked last. */
export interface DateFilter extends Record<DateEnd, Date> {
  choice: 'DAY7' | 'DAY30' | DateEnd;
}

export const lastDays = [
  { choice: 'DAY7', name: '近7天', first: -6 },
  { choice: 'DAY30', name: '近30天', first: -29 },
] as const;

export const firstFilter = (): DateFilter => ({ choice: 'DAY7', DATE_START: new Date(), DATE_END: new Date() });

const preset = ({ choice }: DateFilter) => lastDays.find((one) => one.choice === choice);

/** The first and the last day, in whichever order they were entered. */
export function rangeOf(filter: DateFilter): [start: string, end: string] {
  const known = preset(filter);
  if (known) return [getDay(known.first), getDay()];
  const [start = '', end = ''] = [filter.DATE_START, filter.DATE_END]
    .map((date) => formatDate(date, 'yyyy-MM-dd'))
    .sort();
  return [start, end];
}

export const shortDay = (date: Date): string => formatDate(date, 'yyyyMMdd');

export function labelOf(filter: DateFilter): string {
  const known = preset(filter);
  return known ? t(known.name) : `${shortDay(filter.DATE_START)} - ${shortDay(filter.DATE_END)}`;
}
