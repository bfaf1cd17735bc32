/*
 * Checks which loads of dots take effect when replies overlap or fail. Each load waits in a list
 * until the test answers it, so the test decides the order.
 */
import '#/platform/testing/browserStorage';
import { act, renderHook } from '@testing-library/react-native';
import type { Dot } from './kinds/ElementKind';
import { useDots } from './useDots';

test('only the newest of several loads counts, and a failed one keeps the dots that are shown', async () => {
  const answers: { done: (dots: Dot[]) => void; fail: (error: Error) => void }[] = [];
  const shown: string[] = [];
  let waiting: Dot[] = [];
  const { result } = renderHook(() =>
    useDots({
      load: () => new Promise((done, fail) => answers.push({ done, fail })),
      // Reads the variable at each call, so the bill assigned later is seen by the next load.
      loadWaiting: async () => waiting,
      toShown: (dots) => dots,
      call: (_name, text) => shown.push(String(text)),
    }),
  );
  const bill = (inspectionId: number, elementId: string): Dot => ({ inspectionId, elementId });
  const loads = [result.current.show(), result.current.show()];
  // The second load is answered first, so the older reply arrives last and must be ignored.
  answers[1]?.done([bill(2, 'E1'), bill(3, 'E1'), bill(4, 'E2')]);
  answers[0]?.done([bill(1, 'E1')]);
  await act(() => Promise.all(loads));
  expect(shown).toEqual([JSON.stringify([bill(2, 'E1'), bill(3, 'E1'), bill(4, 'E2')])]);

  const failing = result.current.show();
  answers[2]?.fail(new Error('no network'));
  await act(() => failing);
  expect(shown).toHaveLength(1);
  expect(result.current.hasFailed).toBe(true);
  // Bills 2 and 3 at E1 are still there from the load before the failure.
  expect(result.current.besides({ elementId: 'E1' })).toHaveLength(2);

  waiting = [{ ...bill(5, 'E3'), isWaiting: true }];
  const again = result.current.show();
  answers[3]?.fail(new Error('no network'));
  await act(() => again);
  // The waiting bill 5 joins the kept 2, 3 and 4 although the server's part of this load failed.
  expect(result.current.all().map(({ inspectionId }) => inspectionId)).toEqual([2, 3, 4, 5]);
});
