/*
 * Checks that quick taps open one page while rights load, and which message appears when loading
 * fails. The request for rights is replaced by promises that a test settles by hand through
 * `answers`, one entry per request in order. The launch lock lives in the module and outlasts a
 * test, so no launch may be left running.
 */
import '#/transport/testing/localServer';
import { storage } from '#/core/session';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { RequestError } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { openAfterRights } from './launch';
import { showNotOpened } from './showNotOpened';

/** Lets the test decide when each request for rights gets its reply. */
const answers: { give: () => void; refuse: () => void }[] = [];
/**
 * A timer fires after the promise callbacks that are already queued, including those they queue in
 * turn.
 */
const settle = () => new Promise((done) => setTimeout(done));

beforeEach(() => {
  storage.saveLoginToken('token', 1);
  answers.length = 0;
  jest.spyOn(AuthorityUtil, 'getModuleAuthTargets').mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        answers.push({ give: () => resolve([]), refuse: () => reject(new Error('503')) });
      }),
  );
});
afterEach(() => {
  Toast.hide();
  jest.restoreAllMocks();
});

test('two quick taps open one page, and a later tap opens another one', async () => {
  const open = jest.fn();
  expect(openAfterRights({}, () => open('first'))).toBe(true);
  expect(openAfterRights({}, () => open('second'))).toBe(false);
  // The second tap sent no request, so `answers[0]` belongs to the first tap and `answers[1]` to
  // the third.
  answers[0]?.give();
  await settle();
  expect(open.mock.calls).toEqual([['first']]);
  openAfterRights({}, () => open('third'));
  answers[1]?.give();
  await settle();
  expect(open.mock.calls).toEqual([['first'], ['third']]);
});

test('a refusal opens nothing, and the next tap works', async () => {
  const tell = jest.spyOn(Toast, 'info');
  const open = jest.fn();
  openAfterRights({ failure: '加载权限失败，请稍后重试' }, open);
  answers[0]?.refuse();
  await settle();
  expect(open).not.toHaveBeenCalled();
  expect(tell).toHaveBeenCalledWith('加载权限失败，请稍后重试', 2);
  expect(openAfterRights({}, open)).toBe(true);
  // Ends this launch. Otherwise its lock would still hold in the last test, where the clock starts
  // at 0 and the first tap would be ignored.
  answers[1]?.give();
  await settle();
});

/**
 * Without a body the error counts as no reply at all; with one, the server has answered.
 */
const noAnswer = new RequestError('暂无网络，请稍后重试');
const refusal = new RequestError('', { body: '{}' });
test.each([
  [
    'a module that works offline offers to go on',
    'quality.offline',
    noAnswer,
    true,
    '当前无网络，要切换至离线模式吗？',
  ],
  ['it says what is missing for that', 'quality.offline', noAnswer, false, '当前无网络，离线数据尚未下载'],
  ['another one cannot open', 'patrol', noAnswer, true, '加载权限失败，请稍后重试'],
  ['a refusal is no lost network', 'quality.offline', refusal, true, '加载权限失败，请稍后重试'],
])('without a network %s', async (_name, code, error, isDataThere, text) => {
  // Toasts and dialog titles land in one list, so the check also fails if both appear.
  const told: unknown[] = [];
  jest.spyOn(Toast, 'info').mockImplementation((words) => void told.push(words));
  jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation((title) => void told.push(title));
  jest.spyOn(OfflineModeSwitch, 'hasBasicData').mockResolvedValue(isDataThere);
  const settings = { id: '1801', name: '离线设置', type: 'OffineDataManagerPage' };
  storage.setActionRightsAll(storage.loadProject(), {
    availableMenus: [{ 1801: settings }],
    availableModules: [{}],
    onlineOnlyMenus: [{}],
  });
  showNotOpened({ code })(error);
  await settle();
  expect(told).toEqual([text]);
});

test('a reply that arrives after the user has tapped again opens nothing', async () => {
  const open = jest.fn();
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  openAfterRights({ maxSeconds: 10 }, () => open('late'));
  // The first launch holds the lock until 0 + 10 × 1000 = 10,000. At 10,001 the second replaces
  // it, so the first reply finds a lock that is not its own.
  now.mockReturnValue(10_001);
  openAfterRights({ maxSeconds: 10 }, () => open('anew'));
  answers[0]?.give();
  answers[1]?.give();
  await settle();
  expect(open.mock.calls).toEqual([['anew']]);
});
