/*
 * Checks how toFacilityFilter turns chosen days into request dates: the end moves one day on, and
 * a date that was not chosen stays empty.
 */
import '#/platform/testing/browserStorage';
import { getDay } from '#/core/date';
import { plainDay, toFacilityFilter } from './states';

/**
 * Mid-afternoon, so the hour has to vanish in the result.
 */
const at = (day: string) => new Date(`${day}T15:00`).getTime();

test.each([
  ['a single day', { startDate: at('2026-01-05'), endDate: at('2026-01-05') }, '2026-1-5', '2026-1-6'],
  ['the end of a month', { endDate: at('2026-01-31') }, '', '2026-2-1'],
  ['the last three days', { days: [3] }, plainDay(getDay(-2)), plainDay(getDay(1))],
  ['no days', {}, '', ''],
])('a list of deliveries includes the last day that was chosen: %s', (_case, chosen, startDate, endDate) => {
  expect(toFacilityFilter(chosen)).toEqual({ startDate, endDate });
});
