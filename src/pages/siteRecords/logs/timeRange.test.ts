/*
 * Checks the days that toRange derives from a month or from two dates, including the change of
 * year and missing dates.
 */
import { toRange } from './timeRange';

/**
 * Times are written out because a date alone is parsed as UTC and could land in the previous month
 * locally.
 */
const month = (text: string) => ({ isMonth: true, month: { selectedDate: new Date(text) } });
const day = (from: string | null, until: string | null) => ({
  isMonth: false,
  day: { selectedStartDate: from && new Date(from), selectedEndDate: until && new Date(until) } as never,
});

test.each([
  ['a month', month('2024-03-15T00:00'), ['2024-03-01', '2024-04-01']],
  ['December', month('2024-12-01T00:00'), ['2024-12-01', '2025-01-01']],
  ['no month', { isMonth: true, month: {} }, ['', '']],
  ['one day', day('2024-05-03T10:00', '2024-05-03T10:00'), ['2024-05-03', '2024-05-04']],
  ['an open start', day(null, '2024-12-31T10:00'), ['', '2025-01-01']],
])('%s', (_what, filters, [startTime, endTime]) => {
  expect(toRange(filters)).toMatchObject({ startTime, endTime, filters });
});
