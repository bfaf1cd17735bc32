/*
 * Tests when the watermark appears, what it says and how it treats late or failed replies. `enter`
 * fakes a logged-in user, `show` mounts the view and publishes one update, and `marks` collects
 * the visible copies. The tests then change a mock and publish again, because the event makes the
 * view check its conditions anew.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { act } from 'react';
import { Dimensions } from 'react-native';
import { EditionConfig } from '#/core/edition';
import type { AccountInfo } from '#/core/records';
import { storage } from '#/core/session';
import { publish } from '#/platform/events';
import { AppWatermarkView } from './AppWatermarkView';
import { renderOverlays } from './testHelpers';

const enter = (accountInfo: Partial<AccountInfo>) => {
  jest.spyOn(storage, 'isLogin').mockReturnValue(true);
  jest.spyOn(storage, 'hasChoose').mockReturnValue(true);
  jest.spyOn(storage, 'loadUserInfo').mockReturnValue({ accountInfo: accountInfo as AccountInfo });
};
/**
 * The watermark layer is `aria-hidden`, so the query finds its texts only with hidden elements
 * included.
 */
const marks = () => screen.queryAllByText(/./, { includeHiddenElements: true });
const show = async (loadSetting: () => Promise<unknown>) => {
  renderOverlays(<AppWatermarkView loadSetting={loadSetting} />);
  // Mounting already loads the setting once, so `loadSetting` has been called twice when `show`
  // ends.
  await act(async () => publish('AppWatermarkUpdate', {}));
};

beforeEach(() => {
  // The size determines the number of copies: 1080 * 1920 / 108 / 108 is 177.8, rounded down to
  // 177.
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 1080, height: 1920, scale: 1, fontScale: 1 });
  jest.spyOn(EditionConfig, 'hasAppWatermark').mockReturnValue(true);
});
afterEach(() => jest.restoreAllMocks());

test.each([
  [{ name: '张工', phone: '13800000001', loginName: 'abc' }, '张工 13800000001'],
  [{ loginName: 'abc' }, ' abc'],
])('the watermark of %j covers the window with "%s"', async (account, text) => {
  enter(account);
  await show(async () => true);
  expect(marks()).toHaveLength(177);
  expect(marks()[0]?.props.children).toBe(text);
});

test('there is no watermark if the edition or the server disables it, or after the logout', async () => {
  enter({ name: '张工' });
  await show(async () => '');
  expect(marks()).toHaveLength(0);

  await show(async () => true);
  expect(marks()).not.toHaveLength(0);
  jest.mocked(EditionConfig.hasAppWatermark).mockReturnValue(false);
  await act(async () => publish('AppWatermarkUpdate', {}));
  expect(marks()).toHaveLength(0);

  // Switches the edition on again, so that only the logout can hide the watermark.
  jest.mocked(EditionConfig.hasAppWatermark).mockReturnValue(true);
  jest.mocked(storage.isLogin).mockReturnValue(false);
  await act(async () => publish('AppWatermarkUpdate', {}));
  expect(marks()).toHaveLength(0);
});

test('a late reply for the previous tenant and a failed reply change nothing', async () => {
  enter({ name: '张工' });
  // Holds the resolvers in the order of the requests: 0 from mounting, 1 from the event in `show`,
  // 2 from the event below.
  const answers: ((value: unknown) => void)[] = [];
  await show(() => new Promise((resolve) => answers.push(resolve)));
  // The newer request is answered first. The older reply then arrives with `false` and must not
  // hide the watermark.
  await act(async () => {
    answers[1]?.(true);
    answers[0]?.(false);
  });
  await waitFor(() => expect(marks()).not.toHaveLength(0));
  await act(async () => publish('AppWatermarkUpdate', {}));
  // Resolving with a rejected promise makes the request itself fail, and the earlier setting stays
  // in force.
  await act(async () => answers[2]?.(Promise.reject(new Error('offline'))));
  expect(marks()).not.toHaveLength(0);
});
