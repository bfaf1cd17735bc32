import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { ClockInDay } from '#/services/siteRecords/clockIn';

/** The first day, and the day after the last one. */
export interface Period {
  start: Date;
  end: Date;
}

const moved = (date: Date, days: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** The week of a date, starting on Monday, or the one that is `weeks` later. */
export const weekOf = (date: Date, weeks = 0): Period => {
  const monday = moved(date, -((date.getDay() + 6) % 7) + 7 * weeks);
  return { start: monday, end: moved(monday, 7) };
};

export const monthOf = (date: Date, months = 0): Period => {
  const first = (count: number) => new Date(date.getFullYear(), date.getMonth() + months + count, 1);
  return { start: first(0), end: first(1) };
};

const weekdays = ['日', '一', '二', '三', '四', '五', '六'];

export const weekday = (date: Date): string => t(weekdays[date.getDay()] ?? '');

/** A day of the table. Its texts also say if a clock-in is missing. */
export interface ClockInDayRow {
  date: string;
  day: string;
  first: string;
  last: string;
}

const timeOf = (time: ClockInDay['firstTime']) => formatDate(time, 'hh:mm') || t('无');

/** A row with the clock-ins for each day of the period up to today. */
export function dayRows({ start, end }: Period, records: readonly ClockInDay[], now = new Date()): ClockInDayRow[] {
  const byDay = new Map(records.map((record) => [formatDate(record.firstTime, 'yyyy-MM-dd'), record]));
  const rows: ClockInDayRow[] = [];
  for (let date = start; date < end && date <= now; date = moved(date, 1)) {
    const { firstTime, lastTime } = byDay.get(formatDate(date, 'yyyy-MM-dd')) ?? {};
    rows.push({
      date: t('{{month}}月{{day}}日', { month: date.getMonth() + 1, day: date.getDate() }),
      day: weekday(date),
      first: timeOf(firstTime),
      last: timeOf(lastTime),
    });
  }
  return rows;
}
