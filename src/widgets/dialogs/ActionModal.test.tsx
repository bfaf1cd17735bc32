/*
 * Checks how the blocking spinner and the dialogs share one place on the screen. The table runs
 * short sequences of calls and names what is visible at the end; the tests after it follow the
 * callbacks of single dialogs. Time is faked, since the spinner's limit and the delayed callbacks
 * depend on timers. The dialog state lives in modules and outlasts a test, so each test ends with
 * `close`.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { act } from 'react';
import { currentOverlays, dismissOverlay } from '../overlay/stack';
import { renderOverlays } from '../overlay/testHelpers';
import { ActionModal } from './ActionModal';

beforeEach(() => {
  // The fake timers must be in place before a step starts a timer, or `advanceTimersByTime` would
  // not reach it.
  jest.useFakeTimers();
  renderOverlays();
});
afterEach(() => {
  // Also drops questions that still wait for an answer, which would otherwise come back in a later
  // test.
  act(() => ActionModal.close());
  jest.useRealTimers();
});

const { loading, hide, close, alertConfirm } = ActionModal;
const ask = () => alertConfirm('删除？');
/**
 * Returns a step for the table instead of waiting at once.
 */
const wait = (seconds: number) => () => jest.advanceTimersByTime(seconds * 1000);
/**
 * Plays the back key for the first overlay in the list: its own `onBack` decides, and without one
 * the overlay is dismissed.
 */
const back = () => {
  // The default covers an empty list, where there is no overlay to take apart.
  const [{ key, options } = { key: '', options: {} }] = currentOverlays();
  (options.onBack ?? (() => dismissOverlay(key)))();
};

// Each row holds a name, the steps and what is visible afterwards. In the row about the limit of a
// closed spinner, 40 s pass in total, so the first limit of 30 s would fall 10 s into the second
// spinner, which is only 20 s old at the end.
test.each<[string, (() => void)[], 'spinner' | 'dialog' | 'nothing']>([
  ['one call, one end', [loading, hide], 'nothing'],
  ['two calls, one end', [loading, loading, hide], 'spinner'],
  ['two calls, two ends', [loading, loading, hide, hide], 'nothing'],
  ['closing ends all calls', [loading, loading, close], 'nothing'],
  ['an extra end does not close the next spinner', [hide, hide, loading], 'spinner'],
  ['a spinner stays for 29 s', [loading, wait(29)], 'spinner'],
  ['a spinner closes after 30 s', [loading, wait(30)], 'nothing'],
  ['a spinner without a time limit stays', [() => loading(0), wait(3600)], 'spinner'],
  ['the user closes the spinner', [loading, back], 'nothing'],
  ['the user cannot close a spinner without a time limit', [() => loading(0), back], 'spinner'],
  [
    'the time limit of a closed spinner does not close the next one',
    [loading, wait(20), hide, loading, wait(20)],
    'spinner',
  ],
  ['a dialog replaces the spinner', [loading, ask], 'dialog'],
  ['a late end does not close an open dialog', [loading, ask, hide, hide], 'dialog'],
  ['a spinner does not replace an open dialog', [ask, loading, hide, hide], 'dialog'],
  ['the time limit of a replaced spinner does not close the dialog', [loading, ask, wait(60)], 'dialog'],
])('%s', (_name, steps, expected) => {
  act(() => {
    for (const step of steps) step();
  });
  // The dialog is recognised by its text, and whatever else is open counts as the spinner.
  const shown = screen.queryByText('删除？') ? 'dialog' : currentOverlays().length > 0 ? 'spinner' : 'nothing';
  expect(shown).toBe(expected);
});

test('a dialog closes at once, and its callback runs later, so that it can open the next dialog', () => {
  const confirm = jest.fn(() => alertConfirm('第二个'));
  act(() => alertConfirm('第一个', null, {}, { onPress: confirm }));
  fireEvent.press(screen.getByText('确定'));
  expect(screen.queryByText('第一个')).toBeNull();
  expect(confirm).not.toHaveBeenCalled();
  // 400 ms is the delay between closing a dialog and running its callback.
  act(() => jest.advanceTimersByTime(400));
  expect(confirm).toHaveBeenCalledTimes(1);
  expect(screen.getByText('第二个')).toBeTruthy();
});

test('closing a question without an answer counts as its cancel button', () => {
  const cancel = jest.fn();
  const confirm = jest.fn();
  act(() => alertConfirm('删除？', null, { onPress: cancel }, { onPress: confirm }));
  // Dismisses the overlay without pressing a button, which must lead to the cancel action.
  act(() => dismissOverlay(currentOverlays()[0]?.key ?? ''));
  act(() => jest.advanceTimersByTime(400));
  expect(screen.queryByText('删除？')).toBeNull();
  expect([cancel.mock.calls.length, confirm.mock.calls.length]).toEqual([1, 0]);
});

test('a question that was replaced by another one comes back until it is answered', () => {
  const first = jest.fn();
  const second = jest.fn();
  act(() => alertConfirm('存入？', null, {}, { onPress: first }));
  act(() => alertConfirm('用流量？', null, {}, { onPress: second }));
  fireEvent.press(screen.getByText('确定'));
  // The timer first runs the second callback. As that opens no dialog, the waiting first question
  // is shown again.
  act(() => jest.advanceTimersByTime(400));
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
  fireEvent.press(screen.getByText('确定'));
  act(() => jest.advanceTimersByTime(400));
  expect(first).toHaveBeenCalledTimes(1);
  // The invisible overlay that blocks touches during the delay must be gone too.
  expect(currentOverlays()).toEqual([]);
});
