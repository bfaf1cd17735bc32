/*
 * Presses a day in a rendered calendar and expects a single call with that day at midnight.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { Calendar } from './Calendar';

test('returns the pressed day of the shown month, also if the last day of the month was chosen', async () => {
  const onPick = jest.fn();
  render(<Calendar value={new Date(2027, 0, 31)} onPick={onPick} />);
  // The days appear after a dynamic import, so the query has to wait.
  await userEvent.press(await screen.findByRole('button', { name: '15' }));
  expect(onPick.mock.calls).toEqual([[new Date(2027, 0, 15)]]);
});
