/*
 * Checks the overlay stack by what a user notices: which texts are on the screen and in what
 * order, what the back key does, and what `onClose` receives. Before each test a new host is
 * rendered with the watermark as its top content. The tests then change the stack inside `act`, so
 * that React has rendered the result before `texts` reads it from bottom to top.
 */
import { screen } from '@testing-library/react-native';
import { act } from 'react';
import { Text } from 'react-native';
import { closeAllOverlays, closeOverlay, openOverlay } from '.';
import { Toast } from './Toast';
import { renderOverlays } from './testHelpers';

/**
 * Listeners of the mounted layers, oldest first. Jest moves `jest.mock` above the imports and lets
 * its factory use only outer variables whose names begin with `mock`.
 */
const mockBack: (() => boolean)[] = [];
jest.mock('#/platform/shell', () => ({
  ...jest.requireActual('#/platform/shell'),
  onBack: (listener: () => boolean) => {
    mockBack.push(listener);
    return () => mockBack.splice(mockBack.indexOf(listener), 1);
  },
}));
/** Simulates the system: calls the newest listener first, until one returns true. */
const pressBack = () => {
  let done = false;
  act(() => {
    // Reverses a copy, because `reverse` would change the order of the registered listeners. The
    // result is false if no listener handled the press.
    done = [...mockBack].reverse().some((listener) => listener());
  });
  return done;
};

/**
 * The pattern matches any text that is not empty.
 */
const texts = () => screen.queryAllByText(/./).map((text) => text.children.join(''));
const open = (name: string, onClose?: (dismissed: boolean) => void) => {
  let key = '';
  act(() => {
    key = openOverlay(<Text>{name}</Text>, { onClose });
  });
  return key;
};

beforeEach(() => {
  renderOverlays(<Text>watermark</Text>);
});
// The stack outlives a test, since it belongs to the module. `closeAllOverlays` leaves notices
// open, so the toast is hidden separately.
afterEach(() => act(() => [closeAllOverlays(), Toast.hide()]));

test('later dialogs are above earlier ones, messages above dialogs, and the watermark above all', () => {
  open('sheet');
  act(() => Toast.info('message'));
  open('dialog');
  expect(texts()).toEqual(['sheet', 'dialog', 'message', 'watermark']);
});

test('the back key closes the uppermost dialog, and neither messages nor the page', () => {
  const closed: string[] = [];
  open('sheet', (dismissed) => closed.push(`sheet ${dismissed}`));
  open('dialog', (dismissed) => closed.push(`dialog ${dismissed}`));
  act(() => Toast.info('message'));
  expect(pressBack()).toBe(true);
  expect(texts()).toEqual(['sheet', 'message', 'watermark']);
  expect(pressBack()).toBe(true);
  // Only the message is left, and a notice registers no back listener.
  expect(pressBack()).toBe(false);
  expect(texts()).toEqual(['message', 'watermark']);
  expect(closed).toEqual(['dialog true', 'sheet true']);
});

test('closing a lower overlay keeps the upper one, which the back key then closes', () => {
  const lower = open('sheet');
  open('dialog');
  act(() => closeOverlay(lower));
  expect(texts()).toEqual(['dialog', 'watermark']);
  pressBack();
  expect(texts()).toEqual(['watermark']);
});

test('a message that the user did not cause leaves the page blocked while something loads', () => {
  jest.useFakeTimers();
  act(() => Toast.loading('loading', 0));
  act(() => Toast.aside('news'));
  expect(texts()).toEqual(['loading', 'news', 'watermark']);
  // 3 seconds is the default time of `aside`. The loading toast was opened with 0 seconds, so it
  // has no timer.
  act(() => jest.advanceTimersByTime(3000));
  expect(texts()).toEqual(['loading', 'watermark']);
  jest.useRealTimers();
});

const Broken = () => {
  throw new Error('odd data');
};

test('a dialog that crashes counts as closed by the user, and affects no others', () => {
  // React also logs errors that a boundary catches, which would clutter the test output.
  const quiet = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  open('sheet');
  const onClose = jest.fn();
  act(() => void openOverlay(<Broken />, { onClose }));
  quiet.mockRestore();
  expect(onClose).toHaveBeenCalledWith(true);
  expect(texts()).toEqual(['sheet', 'watermark']);
});
