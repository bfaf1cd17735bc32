/*
 * These tests pin down two date rules: a week starts on the Saturday on or before the given day,
 * and a period's end date is one day past its last day.
 */
import { lastDayOf, weekOf, yearUntil } from './weeks';

// For Thursday 2026-12-17, getDay() is 4, so five days are taken back to Saturday the 12th. The
// text ends on Friday the 18th, while endTime is the 19th.
test.each([
  ['a Thursday', '2026-12-17T10:00:00', '12.12 - 12.18', '2026-12-12', '2026-12-19'],
  ['days before the first Saturday of a month', '2026-12-03T10:00:00', '11.28 - 12.04', '2026-11-28', '2026-12-05'],
  ['the last day of a month', '2026-08-31T10:00:00', '08.29 - 09.04', '2026-08-29', '2026-09-05'],
  ['the first minutes of a Saturday', '2026-12-12T00:05:00', '12.12 - 12.18', '2026-12-12', '2026-12-19'],
  ['the turn of a year', '2027-01-01T10:00:00', '12.26 - 01.01', '2026-12-26', '2027-01-02'],
])('the week of %s', (_case, now, showText, startTime, endTime) => {
  expect(weekOf(new Date(now))).toEqual({ showText, startTime, endTime, isWeek: true });
});

test('the year up to a day includes that day as its last day', () => {
  const period = yearUntil(new Date('2026-12-31T00:00:00'));
  expect(period).toMatchObject({ startTime: '2026-01-01', endTime: '2027-01-01' });
  expect(lastDayOf(period)).toBe('2026-12-31');
});
