/*
 * Checks that a model page, once it has found its version, keeps it while the connection drops and
 * returns. The server is mocked to answer the first request with 501 and later ones with either a
 * newer release or an error.
 */
import '#/platform/testing/browserStorage';
import { act, renderHook } from '@testing-library/react-native';
import { DOCTYPE_MODEL } from '#/core/constants';
import type { NetworkState } from '#/platform/network';
import { fetchLastReleasedVersion } from '#/services/bimFiles';
import { useVersion } from './useVersion';

/**
 * Set when the mocked module receives a listener, so the test itself can report connection
 * changes.
 */
let tell: (state: Partial<NetworkState>) => void;
jest.mock('#/platform/network', () => ({
  onChange: (listener: typeof tell) => {
    tell = listener;
    return () => undefined;
  },
}));
jest.mock('#/services/bimFiles', () => ({ fetchLastReleasedVersion: jest.fn() }));

test.each([
  ['a version released since', { latestVersionId: 502 }],
  ['a server that fails', { error: '获取最新版本信息失败' }],
])('an open model keeps its version when the network returns: %s', async (_what, answer) => {
  // A hook that asked again would get 502 or an answer with no version, and would no longer show
  // 501.
  jest.mocked(fetchLastReleasedVersion).mockResolvedValueOnce({ latestVersionId: 501 }).mockResolvedValue(answer);
  const { result } = renderHook(() => useVersion({ baseUrl: '/model', docType: DOCTYPE_MODEL, fileId: 1 }));
  await act(async () => undefined);
  const seen: unknown[] = [];
  // The result is read twice per change, right after the event and again once pending promises
  // have settled, so a passing loading state would fail the test as well.
  for (const isInternetReachable of [false, true]) {
    act(() => tell({ isInternetReachable }));
    seen.push(result.current);
    await act(async () => undefined);
    seen.push(result.current);
  }
  const stays = expect.objectContaining({ versionId: 501, isLoading: false });
  expect(seen).toEqual([stays, stays, stays, stays]);
});
