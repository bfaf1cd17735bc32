/*
 * Checks the queue for Android's permission dialogs with fake timers, and with an AppState whose
 * listeners the test calls itself.
 */
import { AppState, type AppStateStatus } from 'react-native';
import { askInTurn } from './permissions.android';

/**
 * Runs the pending promise callbacks without letting the queue's one-second wait pass.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

test('Android gets one permission request at a time, and a dialog closed without an answer does not block the next one', async () => {
  jest.useFakeTimers();
  const listeners: ((state: AppStateStatus) => void)[] = [];
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, hear) => {
    listeners.push(hear);
    return { remove: () => undefined } as never;
  });
  let answer: (text: string) => void = () => undefined;
  const first = askInTurn(
    () =>
      new Promise<string>((done) => {
        answer = done;
      }),
  );
  // The second request never resolves, like a dialog closed unanswered, so only the client's
  // return can release the third.
  const [second, third] = [jest.fn(() => new Promise(() => undefined)), jest.fn(async () => 'third')];
  void askInTurn(second);
  const last = askInTurn(third);
  await settle();
  expect(second).not.toHaveBeenCalled();
  answer('first');
  await settle();
  expect([await first, second.mock.calls.length, third.mock.calls.length]).toEqual(['first', 1, 0]);

  for (const hear of listeners) hear('active');
  // Must exceed the 1000 ms that the queue waits after the return.
  await jest.advanceTimersByTimeAsync(2000);
  expect(await last).toBe('third');
});
