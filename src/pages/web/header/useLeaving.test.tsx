/*
 * Checks that the back key reaches a web page only while its tab is the current one and its screen
 * has the focus.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { storage } from '#/core/session';
import * as shell from '#/platform/shell';
import { useBackKey } from './useLeaving';

test('a web module in a tab hears the back key only while its tab shows and nothing lies above', async () => {
  let press = (): boolean => false;
  // Keeps the listener, so the test can press the key itself.
  jest.spyOn(shell, 'onBack').mockImplementation((listener) => {
    press = listener;
    return () => undefined;
  });
  // Set before rendering, so the hook starts in tab 2.
  storage.currentTab = 2;
  let isOnTop = true;
  await renderHook(() => useBackKey({ isFocused: () => isOnTop }, () => true));
  expect(press()).toBe(true);
  storage.currentTab = 0;
  expect(press()).toBe(false);
  storage.currentTab = 2;
  isOnTop = false;
  expect(press()).toBe(false);
});
