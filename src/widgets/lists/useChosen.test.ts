import { renderHook } from '@testing-library/react-native';
import { useChosen } from './useChosen';

test('the chosen record stays when newer ones come before it, and is replaced only when it is gone', () => {
  const { result, rerender } = renderHook((ids: number[]) => useChosen({ records: ids, keyOf: String }), {
    initialProps: [2, 1],
  });
  const shown = [[3, 2, 1], [], [3, 2, 1], [3, 1], [3, 2, 1]].map((ids) => {
    rerender(ids);
    return result.current[0];
  });
  expect(shown).toEqual([2, undefined, 2, 3, 3]);
});
