/*
 * Checks that typed text outlives a rerender with an unchanged prop and gives way to a different
 * one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useEditableValue } from './useEditableValue';

test("the user's value stays until the owner passes another one, even if that is the initial one", () => {
  const { result, rerender } = renderHook(({ given }: { given: string }) => useEditableValue(given), {
    initialProps: { given: '' },
  });
  const value = () => result.current[0];
  act(() => result.current[1]('12'));
  rerender({ given: '' });
  expect(value()).toBe('12');
  // This drops the user's entry, so the later '' cannot bring '12' back.
  rerender({ given: '12' });
  expect(value()).toBe('12');
  rerender({ given: '' });
  expect(value()).toBe('');
});
