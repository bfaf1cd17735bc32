/*
 * Covers the rows made from a period and its records, and the limits of weeks and months. Each
 * case passes its own present time, so the results do not depend on the day of the run.
 */
import { dayRows, monthOf, weekOf } from './days';

/**
 * Text with a time but no zone is read as local time.
 */
const at = (text: string) => new Date(text).getTime();

test('each day up to today shows its own clock-ins, even if other days have none', () => {
  const now = new Date('2026-01-08T09:00');
  const records = [
    { firstTime: at('2026-01-05T07:05'), lastTime: at('2026-01-05T17:30') },
    { firstTime: at('2026-01-07T08:00') },
  ];
  const rows = dayRows(weekOf(now), records, now).map(({ date, day, first, last }) => [date, day, first, last]);
  expect(rows).toEqual([
    ['1月5日', '一', '07:05', '17:30'],
    ['1月6日', '二', '无', '无'],
    ['1月7日', '三', '08:00', '无'],
    ['1月8日', '四', '无', '无'],
  ]);
});

// 4 January 2026 is a Sunday: its week began on 29 December, and the next one starts after the
// given present.
test.each([
  ['a Sunday ends its week', weekOf(new Date(2026, 0, 4)), 7],
  ['a week to come', weekOf(new Date(2026, 0, 4), 1), 0],
  ['the month before January', monthOf(new Date(2026, 0, 4), -1), 31],
])('%s', (_what, period, count) => {
  expect(dayRows(period, [], new Date(2026, 0, 4, 12))).toHaveLength(count);
});
