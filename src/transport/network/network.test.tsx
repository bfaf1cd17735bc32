/*
 * Tests the change between online and offline mode, the notice that offers the return, the retries
 * of background work, and `ping`. The device's network module is mocked, so each test sets the
 * state that `fetchState` reports and calls `showOverlay` itself instead of waiting for a change.
 * The mode and the flags of the notices are in `storage`, which the tests share, so `beforeEach`
 * renews some of it and the tests set the mode they need. Fake timers make the delays exact.
 */
import '../testing/localServer';
import { fireEvent, screen } from '@testing-library/react-native';
import { act } from 'react';
import { BASE_URL } from '#/core/env';
import { openForms } from '#/core/openForms';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import type { HttpAnswer } from '#/platform/http';
import * as device from '#/platform/network';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { RequestError } from '../RequestError';
import { NetworkRestoredBanner } from './banners';
import { NetWorkUtil, OfflineStateUtil } from './index';
import { keepTrying } from './keepTrying';

// Jest moves this call above the imports, so the modules under test get the mocks too. The mocked
// `onChange` never calls its listener, so `isConnected` keeps its initial true, and
// `reachesServer` depends only on the stored mode.
jest.mock('#/platform/network', () => ({ fetchState: jest.fn(), onChange: jest.fn(), ping: jest.fn() }));
const { fetchState, ping } = jest.mocked(device);

const refreshed = jest.fn();
on('mainRefresh', refreshed);

let opened: Record<'gotoLogin' | 'gotoHomePage', jest.SpyInstance>;

beforeEach(() => {
  jest.useFakeTimers();
  refreshed.mockClear();
  // Spying again on the same method returns the existing spy, so the reset is needed to drop the
  // calls of the test before.
  opened = {
    gotoLogin: jest.spyOn(storage, 'gotoLogin').mockReset(),
    gotoHomePage: jest.spyOn(storage, 'gotoHomePage').mockReset(),
  };
  storage.saveLoginToken('token', '9001');
  storage.currentRouteName = 'HomePage';
  // Allows the notice again, because a test that has shown it leaves the flag off.
  NetWorkUtil.setShow();
});
// A reload still waiting on the fake clock is dropped here, and cannot count in the next test.
afterEach(() => jest.useRealTimers());

test('stores a change of mode, and the home pages reload two seconds later', () => {
  expect(OfflineStateUtil.isOnLine()).toBe(true);
  for (const [change, online] of [
    [OfflineStateUtil.toOffLine, false],
    [OfflineStateUtil.toOnLine, true],
  ] as const) {
    refreshed.mockClear();
    change();
    expect(OfflineStateUtil.isOnLine()).toBe(online);
    jest.advanceTimersByTime(1999);
    expect(refreshed).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1);
    expect(refreshed).toHaveBeenCalledWith({});
  }
});

test.each(['', 'cookie_token'])('going online with the token "%s" opens the login page', (token) => {
  OfflineStateUtil.toOffLine();
  storage.saveLoginToken(token, '9001');
  OfflineStateUtil.toOnLine();
  // This path also stores the online mode, before it opens the login page.
  expect(OfflineStateUtil.isOnLine()).toBe(true);
  expect(opened.gotoLogin).toHaveBeenCalled();
});

test('background work without an answer is done again after half a minute, until the server answers', async () => {
  storage.setOfflineState(true);
  const refusal = { response: { status: 403 } as HttpAnswer, body: '{"message":"没有权限"}' };
  const work = jest
    .fn()
    .mockRejectedValueOnce(new RequestError(''))
    .mockRejectedValueOnce(new RequestError('', { response: { status: 502 } as HttpAnswer }))
    .mockRejectedValue(new RequestError('', refusal));
  // `begin` passes the first error on to its caller, although it has already planned the next try.
  await expect(keepTrying('a test', work).begin()).rejects.toThrow();
  await jest.advanceTimersByTimeAsync(29_000);
  expect(work).toHaveBeenCalledTimes(1);
  // The tries come at 0, 30 and 60 seconds, and the refusal with status 403 ends them. If that
  // were retried as well, the 229 seconds would hold eight tries.
  await jest.advanceTimersByTimeAsync(200_000);
  expect(work).toHaveBeenCalledTimes(3);
});

const networkChanges = async (isConnected: boolean) => {
  fetchState.mockResolvedValue({ isConnected, isInternetReachable: isConnected, type: 'wifi' });
  // `act` lets the overlay render before the test looks for its text.
  await act(() => NetWorkUtil.showOverlay());
};
const networkReturns = () => networkChanges(true);

test.each([
  ['HomePage', 1, false],
  ['CheckPointPage', 1, false],
  // The form is below a page on which the user is selecting something for it.
  ['CheckPointPage', 0, true],
  ['ProjectsPage', 0, false],
  ['NewReviewPage', 0, false],
])('returning to online mode from %s opens the home page: %s', async (page, homePages, isFormOpen) => {
  renderOverlays();
  openForms.clear();
  openForms.add({ isChanged: () => isFormOpen });
  storage.setOfflineState(false);
  // On the login page `show` returns before it turns the flag off, so the notice can still appear
  // on the next page.
  storage.currentRouteName = 'LoginPage';
  await networkReturns();
  expect(screen.queryByText('恢复网络模式')).toBeNull();

  storage.currentRouteName = page;
  await networkReturns();
  fireEvent.press(screen.getByText('恢复网络模式'));
  // The mode changes even where the home page must not open, because `toOnLine` runs in both
  // cases.
  expect(OfflineStateUtil.isOnLine()).toBe(true);
  expect(opened.gotoHomePage).toHaveBeenCalledTimes(homePages);
  expect(screen.queryByText('恢复网络模式')).toBeNull();

  // The notice has used up its flag, so a second offline period without `setShow` brings no new
  // one.
  storage.setOfflineState(false);
  await networkReturns();
  expect(screen.queryByText('恢复网络模式')).toBeNull();
  NetworkRestoredBanner.hide();
});

test('offers to return to online mode only while there is a network', async () => {
  renderOverlays();
  storage.setOfflineState(false);
  // Losing the network calls `takeBack`, which removes the notice and sets its flag again. That is
  // why the third step shows it once more.
  for (const isThere of [true, false, true]) {
    await networkChanges(isThere);
    expect(screen.queryAllByText('恢复网络模式')).toHaveLength(isThere ? 1 : 0);
  }
  fireEvent.press(screen.getByLabelText('close'));
  // After the user has closed the notice, `takeBack` finds nothing to remove and leaves the flag
  // off, so the returning network stays silent.
  for (const isThere of [false, true]) await networkChanges(isThere);
  expect(screen.queryByText('恢复网络模式')).toBeNull();
});

test.each([
  [59, 'fast'],
  [60, 'normal'],
  [300, 'slow'],
])('a round trip of %s ms is %s', async (time, info) => {
  ping.mockResolvedValue(time);
  expect(await NetWorkUtil.ping()).toEqual({ info, time, bOk: true });
  // Without an argument the host comes from `BASE_URL`, and must equal the bare host name, without
  // scheme or port.
  expect(ping).toHaveBeenLastCalledWith(new URL(BASE_URL).hostname, { timeout: 1000 });
});

test('a host that does not respond gives a result, not an error', async () => {
  ping.mockRejectedValue(new Error('请求超时'));
  expect(await NetWorkUtil.ping('10.0.0.1')).toEqual({ info: '请求超时', bOk: false });
});
