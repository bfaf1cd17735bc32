import { addDay, formatDate } from '#/core/date';
import { t } from '#/core/i18n';

type Day = Date | null | undefined;

/** What the page of the time range shows, whatever is in force. */
export interface TimeFilters {
  isMonth?: boolean;
  month?: { selectedDate?: Day };
  day?: { selectedStartDate?: Day; selectedEndDate?: Day };
}

/** The days that a list is narrowed down to; the end is the day after the last one. An empty text leaves it open. */
export interface TimeRange {
  startTime: string;
  endTime: string;
  /** Says which days these are. */
  text: string;
  filters: TimeFilters;
}

const dayText = (day: Day) => formatDate(day, 'yyyy-MM-dd');

export function toRange(filters: TimeFilters): TimeRange {
  const { isMonth, month, day } = filters;
  if (isMonth) {
    const date = month?.selectedDate;
    if (!date) return { startTime: '', endTime: '', text: '', filters };
    const next = new Date(date.getFullYear(), date.getMonth() + 1, 1);
    return {
      startTime: formatDate(date, 'yyyy-MM-01'),
      endTime: dayText(next),
      text: formatDate(date, 'yyyy-MM'),
      filters,
    };
  }
  const [start, end] = [day?.selectedStartDate, day?.selectedEndDate];
  const text = start || end ? [dayText(start), dayText(end)].join(` ${t('至')} `).trim() : '';
  return { startTime: dayText(start), endTime: addDay(end), text, filters };
}
