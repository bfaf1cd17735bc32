/*
 * Checks that a regained connection reloads a view that failed for lack of network, but not one
 * with a server error.
 */
import { act, render } from '@testing-library/react-native';
import type { NetworkState } from '#/platform/network';
import { FailedView } from './FailedView';

let tell: (state: Partial<NetworkState>) => void;
jest.mock('#/platform/network', () => ({
  onChange: (listener: typeof tell) => {
    tell = listener;
    return () => undefined;
  },
}));

test.each([
  ['what failed without it', { OffNetWork: true }, 1],
  ['nothing that the server has refused', { response: { status: 500 } }, 0],
])('when the network is back, the client reloads %s', (_what, error, times) => {
  jest.useFakeTimers();
  const retry = jest.fn();
  render(<FailedView error={error} onRetry={retry} />);
  act(() => tell({ isInternetReachable: true }));
  // Runs the short wait before the retry. Without it, even the first row would count no calls.
  jest.runAllTimers();
  expect(retry).toHaveBeenCalledTimes(times);
});
