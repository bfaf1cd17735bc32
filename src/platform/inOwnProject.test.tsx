/*
 * Checks that a page behind another project stays still and catches up once when the user returns.
 * The wrapper supplies the context value, and the mocked network hands its listener to the test.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { emit, useReload } from './events';
import { InOwnProject } from './inOwnProject';
import type { NetworkState } from './network';
import { useReconnects } from './useReconnects';

let tell: (state: Partial<NetworkState>) => void;
jest.mock('#/platform/network', () => ({
  onChange: (listener: typeof tell) => {
    tell = listener;
    return () => undefined;
  },
}));

test('while another project is open above a page, neither events nor the network make the page load', async () => {
  const load = jest.fn();
  let isOwnProject = true;
  const wrapper = ({ children }: PropsWithChildren) => <InOwnProject value={isOwnProject}>{children}</InOwnProject>;
  const use = () => {
    useReload(['MY_TO_DO_LIST'], load);
    return useReconnects();
  };
  const { result, rerender } = renderHook(use, { wrapper });
  const go = (isOwn: boolean) => {
    isOwnProject = isOwn;
    // Renders the wrapper again, which reads the new value of `isOwnProject`.
    rerender({});
    return [load.mock.calls.length, result.current];
  };
  const change = () =>
    act(async () => {
      emit('MY_TO_DO_LIST');
      tell({ isInternetReachable: true });
    });
  go(false);
  await change();
  await change();
  expect(go(false)).toEqual([0, 0]);
  // Two events while away lead to a single load on return, whereas the reconnect count jumps from
  // 0 straight to 2.
  expect(go(true)).toEqual([1, 2]);
  expect(go(false)).toEqual([1, 2]);
});
