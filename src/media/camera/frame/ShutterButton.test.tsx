/*
 * Checks on fake timers that each recording is stopped exactly once, by release or by timeout.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ShutterButton } from './ShutterButton';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a video ends when the button is released, or when its time is over', () => {
  const [start, stop] = [jest.fn(), jest.fn()];
  render(<ShutterButton duration={60} onLongPress={start} onPressOut={stop} />);
  const button = screen.getByRole('button');
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));

  fireEvent(button, 'longPress');
  wait(30);
  expect(screen.getByRole('progressbar').props['aria-valuenow']).toBe(50);
  fireEvent(button, 'pressOut');
  // If the release had left the interval running, this wait would pass the limit and stop the
  // video a second time.
  wait(60);
  expect([start, stop].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);

  fireEvent(button, 'longPress');
  // No pressOut is sent here, so the second stop can come only from the timer.
  wait(61);
  expect([start, stop].map(({ mock }) => mock.calls.length)).toEqual([2, 2]);
  expect(screen.queryByRole('progressbar')).toBeNull();
});
