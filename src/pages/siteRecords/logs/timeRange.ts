import { addDay, formatDate } from '#/core/date';
import { t } from '#/core/i18n';

type Day = Date | null | undefined;

/** The values on the page of the time range, including those of the mode that is not selected. */
export interface TimeFilters {
  isMonth?: boolean;
  month?: { selectedDate?: Day };
  day?: { selectedStartDate?: Day; selectedEndDate?: Day };
}

/** The days to which a list is limited. `endTime` is the day after the last one. An empty text means no limit. */
export interface TimeRange {
  startTime: string;
  endTime: string;
  /** Describes the range to the user. */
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
