import { inTimes, since, untilNextDay } from './filters';

afterEach(() => jest.useRealTimers());

test('the last days are counted from today, however long the list has been open', () => {
  jest.useFakeTimers({ now: new Date(2027, 0, 2, 20) });
  const { values = {} } = since('近7天', 6);
  const query = { ...values, alert: true } as Parameters<typeof untilNextDay>[0];
  expect(untilNextDay(query)).toEqual({ startTime: '2026-12-27', endTime: '2027-01-03', alert: true });
  jest.setSystemTime(new Date(2027, 0, 3, 7));
  expect(untilNextDay(query)).toEqual({ startTime: '2026-12-28', endTime: '2027-01-04', alert: true });
  expect(inTimes(query)).toEqual({
    startDate: new Date(2026, 11, 28).getTime(),
    endDate: new Date(2027, 0, 3).getTime(),
  });
});
