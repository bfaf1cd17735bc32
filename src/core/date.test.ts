/*
 * Checks parsing, formatting and day arithmetic in the device's time zone. Expected values are
 * local days, so dates are built from local parts or from text without a zone.
 */
import { addDay, compareDay, DateUtil, formatDate } from './date';

const noon = new Date(2024, 4, 9, 12, 5, 7).getTime();

test.each([
  ['milliseconds', noon, 'yyyy-MM-dd hh:mm:ss', '2024-05-09 12:05:07'],
  ['milliseconds as text', String(noon), 'yyyy/MM/dd hh:mm', '2024/05/09 12:05'],
  ['a day, whatever the time zone', '2024-05-09', 'MM月dd日 hh:mm', '05月09日 00:00'],
  ['a day with a time', '2024-05-09 12:05', 'yyyy-MM-dd hh:mm:ss', '2024-05-09 12:05:00'],
  ['a picked date', new Date(noon), 'MM.dd', '05.09'],
  ['nothing', null, 'yyyy-MM-dd', ''],
  ['no date', 'soon', 'yyyy-MM-dd', ''],
])('formats %s', (_, time, pattern, text) => {
  expect(formatDate(time, pattern)).toBe(text);
});

// Both times are cut to local midnight before subtracting, so two minutes across midnight count as
// 1 day.
test.each([
  ['the same day', new Date(2024, 1, 28, 23, 59), new Date(2024, 1, 28), 0],
  ['from late in the evening to early next morning', new Date(2024, 1, 28, 23, 59), new Date(2024, 1, 29, 0, 1), 1],
  ['over the end of a leap February', '2024-02-28', '2024-03-01', 2],
  ['backwards', '2024-03-01', '2024-02-29', -1],
])('counts whole days: %s', (_, first, second, days) => {
  expect(compareDay(first, second)).toBe(days);
});

test('handles the end of a month and a year', () => {
  expect(addDay('2023-12-31')).toBe('2024-01-01');
  // The clock is fixed because `getDay` starts from now. Day 1 - 1 = 0 of March rolls back to 29
  // February, and the text '30' is converted before adding, giving day 31.
  jest.useFakeTimers({ now: new Date(2024, 2, 1, 0, 30) });
  expect([DateUtil.getDay(), DateUtil.getDay(-1), DateUtil.getDay('30')]).toEqual([
    '2024-03-01',
    '2024-02-29',
    '2024-03-31',
  ]);
  jest.useRealTimers();
});
