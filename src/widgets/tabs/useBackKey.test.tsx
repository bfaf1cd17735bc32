/*
 * Checks when the hook listens for the back key and what its listener answers. A fake `onBack`
 * keeps the listener in `press` and clears it on unsubscribing, so `press` is undefined while
 * nothing listens.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import * as shell from '#/platform/shell';
import { InSight } from './inSight';
import { useBackKey } from './useBackKey';

test('a web module in a tab handles the back key only while its tab is visible and no page is above', async () => {
  let press: (() => boolean) | undefined;
  jest.spyOn(shell, 'onBack').mockImplementation((listener) => {
    press = listener;
    return () => {
      press = undefined;
    };
  });
  let isShown = true;
  let isOnTop = true;
  const wrapper = ({ children }: { children: ReactNode }) => <InSight value={isShown}>{children}</InSight>;
  // Asked at each press, so the last step changes `isOnTop` without a rerender, whereas `isShown`
  // needs one.
  const tab = { isFocused: () => isOnTop };
  const { rerender } = renderHook(() => useBackKey(tab, () => true), { wrapper });
  expect(press?.()).toBe(true);
  isShown = false;
  rerender({});
  expect(press).toBeUndefined();
  isShown = true;
  rerender({});
  expect(press?.()).toBe(true);
  isOnTop = false;
  expect(press?.()).toBe(false);
});
