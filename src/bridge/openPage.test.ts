import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { PageView } from './PageView';
import { onApiMessage } from './registry';

const dispatch = jest.fn();
const opened = () => dispatch.mock.lastCall[0].payload.params;

/** A web page that calls functions of the client, with the answers that it receives. */
const openView = () => {
  const answers: string[] = [];
  const run = (script: string) => void answers.push(/\b(on\w+)\(.*\)/.exec(script)?.[0] ?? '');
  const host = { run, reload: jest.fn(), goBack: () => false, navigation: { dispatch } as never };
  return { view: new PageView(host, 'https://own.example', 'p1'), answers };
};

beforeEach(() => {
  jest.useFakeTimers();
  dispatch.mockClear();
  storage.screens = { CheckListPage: (() => null) as never, ScanPage: (() => null) as never };
});
afterEach(() => jest.useRealTimers());

test('a double tap opens a picker once and gets one answer', async () => {
  const { view, answers } = openView();
  const press = () => onApiMessage('openSelectPage', { callbackName: 'onAnswer' }, view);
  press();
  press();
  expect(dispatch).toHaveBeenCalledTimes(1);
  opened().callback('三层');
  view.onReturn();
  await jest.runAllTimersAsync();
  expect(answers).toEqual(['onAnswer("三层", true)']);
  // A page that still waited would never be loaded again.
  expect(view.isWaiting).toBe(false);

  // After the user has come back, the same request opens the page again.
  press();
  expect(dispatch).toHaveBeenCalledTimes(2);
});

test('a cancelled scan calls only the function that the page has named for that', async () => {
  const { view, answers } = openView();
  onApiMessage('scanQRCode', { callbackName: 'onAnswer', cancelCallbackName: 'onCancel' }, view);
  opened().cancelCallback();
  await jest.runAllTimersAsync();
  expect(answers).toEqual(['onCancel({}, true)']);
  expect(view.isWaiting).toBe(false);
});
