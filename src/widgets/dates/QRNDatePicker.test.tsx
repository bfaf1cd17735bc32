/*
 * Checks how a date picker turns dates into day counts and back, and on which day it opens. The
 * clock is fixed, so the expected dates can be written out. The steppers are tested through their
 * buttons and the values passed to `onDateChange`, the opening day directly through `pickerRange`.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { formatDate } from '#/core/date';
import { dayFromToday } from '#/core/days';
import { pickerRange, QRNDatePicker } from './QRNDatePicker';

/**
 * Half an hour before midnight and one day before the end of the month, so counting by hours
 * instead of calendar days would show, and two days ahead is already February.
 */
const today = new Date(2026, 0, 30, 23, 30);
/**
 * User events wait between their steps. With fake timers these waits end only if the clock is
 * advanced for them.
 */
const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
/**
 * Lets null through, so that a cleared date can be compared like the others.
 */
const day = (date: Date | null) => date && formatDate(date, 'yyyy-MM-dd');

beforeEach(() => jest.useFakeTimers({ now: today }));
afterEach(() => jest.useRealTimers());

async function press(name: RegExp) {
  await user.press(screen.getByRole('button', { name }));
}

describe('a deadline counted in days', () => {
  // With offset 1 today is shown as 1, so "+" gives 2, which is 2 - 1 = 1 day ahead: 31 January.
  // With offset 0 tomorrow is 1, and "+" gives 2 days ahead: 1 February. In both cases "-" leads
  // to 0, which means no date.
  test.each([
    // Today counts as the first day.
    { dayOffset: 1, from: 0, steps: '+', result: '2026-01-31' },
    { dayOffset: 1, from: 0, steps: '-', result: null },
    // The deadline starts tomorrow.
    { dayOffset: 0, from: 1, steps: '+', result: '2026-02-01' },
    { dayOffset: 0, from: 1, steps: '-', result: null },
  ])(
    'with offset $dayOffset, $from days ahead, after "$steps": $result',
    async ({ dayOffset, from, steps, result }) => {
      const onDateChange = jest.fn();
      render(
        <QRNDatePicker
          title="整改期限"
          combinationStepModel
          date={dayFromToday(from)}
          configDateScope={{ dayOffset }}
          onDateChange={onDateChange}
        />,
      );
      await press(steps === '+' ? /增加/ : /减少/);
      // Comparing the whole list of calls also proves that one press reports one change.
      expect(onDateChange.mock.calls.map(([date]) => day(date))).toEqual([result]);
    },
  );

  test('a past date counts as 0 and asks for a new one', () => {
    render(<QRNDatePicker combinationStepModel date={dayFromToday(-1)} configDateScope={{ dayOffset: 1 }} />);
    expect(screen.getByText('/ 请选择日期')).toBeOnTheScreen();
    expect(screen.getByRole('button', { name: '减少' })).toBeDisabled();
  });

  test('the simple stepper counts today as 1', async () => {
    const onDateChange = jest.fn();
    const view = render(<QRNDatePicker stepperModel date={today} onDateChange={onDateChange} />);
    expect(screen.getByDisplayValue('1')).toBeOnTheScreen();
    await press(/增加/);
    expect(day(onDateChange.mock.lastCall[0])).toBe('2026-01-31');
    // A date that comes from outside changes the shown count, two days ahead being 3, but must not
    // be reported back. The number of calls therefore stays at the one from the press.
    view.rerender(<QRNDatePicker stepperModel date={dayFromToday(2)} onDateChange={onDateChange} />);
    expect(screen.getByDisplayValue('3')).toBeOnTheScreen();
    expect(onDateChange).toHaveBeenCalledTimes(1);
  });
});

// Without a date the picker opens on today, or on tomorrow if the offset is 0. A date outside the
// scope moves to the nearest limit: 5 February becomes 1 February, and 1 January becomes 10
// January.
test.each([
  { title: 'no date', date: null, scope: {}, opens: '2026-01-30' },
  { title: 'no date, today left out', date: null, scope: { dayOffset: 0 }, opens: '2026-01-31' },
  { title: 'a later date, today left out', date: '2026-02-05', scope: { dayOffset: 0 }, opens: '2026-02-05' },
  { title: 'a date after the last one', date: '2026-02-05', scope: { maxDate: '2026-02-01' }, opens: '2026-02-01' },
  { title: 'a date before the first one', date: '2026-01-01', scope: { minDate: '2026-01-10' }, opens: '2026-01-10' },
])('the picker opens on an allowed day: $title', ({ date, scope, opens }) => {
  expect(day(pickerRange(date, scope).value)).toBe(opens);
});
