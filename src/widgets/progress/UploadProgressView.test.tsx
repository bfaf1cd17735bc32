import { act, render, screen } from '@testing-library/react-native';
import { emit } from '#/platform/events';
import { UploadProgressView } from './UploadProgressView';

const bar = () => screen.queryByRole('progressbar');

test.each([
  { title: 'the end', happens: () => emit('uploadProcessFinished', 'a', true), shows: false },
  { title: 'a failure with its reason', happens: () => emit('uploadProcessError', 'a', new Error('x')), shows: false },
  { title: 'a failure without a reason', happens: () => emit('uploadProcessError', 'a', null), shows: false },
  { title: 'cancelling it', happens: () => emit('uploadProcessCancel', 'a'), shows: false, cancelled: true },
  { title: 'cancelling all', happens: () => emit('uploadProcessCancel', 'all'), shows: false, cancelled: true },
  { title: "another file's failure", happens: () => emit('uploadProcessError', 'b', null), shows: true },
])('after $title the bar shows: $shows', ({ happens, shows, cancelled = false }) => {
  const cancel = jest.fn();
  render(<UploadProgressView uploadKey="a" />);
  expect(bar()).toBeNull();
  act(() => emit('uploadProcessStart', 'a', true, cancel));
  act(() => emit('uploadProcessPercent', 'a', 299, 1000, true, cancel));
  expect(bar()).toHaveAccessibilityValue({ now: 29 });

  act(happens);
  expect(bar() !== null).toBe(shows);
  expect(cancel).toHaveBeenCalledTimes(cancelled ? 1 : 0);
});
