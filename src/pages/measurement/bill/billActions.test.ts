/*
 * Checks how a measured bill is submitted, both directly and from the actions of its card, with
 * loading and sending replaced by spies. Several cases switch the user or the project inside a
 * mocked call, which imitates a change while a request is running. The others check what is sent
 * after items have changed, what happens to a deadline that has passed, and what the user is told
 * on failure.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';
import { formKey } from '#/platform/storage/interruptedForm';
import { predicates } from '#/rights/predicates';
import type { MeasurementInfo } from '#/services/measurement';
import { currentOverlays } from '#/widgets/overlay/stack';
import { Toast } from '#/widgets/overlay/Toast';
import { billActions, submitBill } from './billActions';
import { keepReadings, loadReadings, readingsKey } from './keptReadings';
import * as loads from './loadBill';
import * as sends from './sendMeasured';
import { presentBill } from './useMeasurement';

// The spies sit on shared objects and would otherwise leak into the next test. This doesn't reset
// the saved user, tenant or project.
afterEach(() => jest.restoreAllMocks());

test('a result is not submitted if its user has logged out while the bill was compared with the server', async () => {
  storage.saveLoginToken('own', '9001');
  const bill = { inspectionInfo: { id: 5 } as MeasurementInfo, progressInfos: [] };
  // The login changes while the bill is loading, so presentBill has to reject instead of carrying
  // on for the next user.
  jest.spyOn(loads, 'loadBill').mockImplementation(async () => {
    storage.saveLoginToken('next', '9042');
    return bill;
  });
  await expect(presentBill(bill)).rejects.toThrow();
});

test.each([
  ['is submitted', 'its own', '2001', 1],
  ['is not submitted', 'another', '2002', 0],
])('a measured bill from a list %s if %s project is open once it is loaded', async (_what, _whose, project, times) => {
  jest.spyOn(predicates, 'isMeasurementCheckCreate').mockReturnValue(true);
  storage.saveTenant(31);
  storage.saveProject('2001', '');
  const bill = { id: 5, qcState: 'staged', creatorId: 31, items: [{ itemId: 1, isOk: true }] } as MeasurementInfo;
  // The project is saved again during the load. In the first case it is the same one, which shows
  // that only a real change stops the submission.
  jest.spyOn(loads, 'loadBill').mockImplementation(async () => {
    storage.saveProject(project, '');
    return { inspectionInfo: bill, progressInfos: [] };
  });
  const send = jest.spyOn(sends, 'sendMeasured').mockResolvedValue({});
  billActions(bill)
    .find(({ text }) => text === '提交')
    ?.onPress?.();
  // The press gives the test no promise to wait for. The pause also matters for the case with 0
  // calls, which would otherwise pass before anything could be sent.
  await new Promise((done) => setTimeout(done, 100));
  expect(send).toHaveBeenCalledTimes(times);
});

test('a user whose device is full is told to make room when a measurement cannot be submitted', async () => {
  storage.saveLoginToken('own', '9001');
  const inspectionInfo = { id: 5, items: [{ itemId: 1, isOk: true }] } as MeasurementInfo;
  jest.spyOn(sends, 'sendMeasured').mockRejectedValue(new UserError('无法保存到设备，请清理存储空间后重试'));
  const told = jest.spyOn(Toast, 'info');
  // The failure arrives as false and not as a rejection, and the user sees the error's own
  // message.
  expect(await submitBill({ inspectionInfo, progressInfos: [] })).toBe(false);
  expect(told).toHaveBeenLastCalledWith('无法保存到设备，请清理存储空间后重试', 2);
});

test('a bill that is submitted late deletes the unsaved readings of its own user, not those of the next one', async () => {
  // Makes the key of kept readings depend on the current user, so the same bill and item lead to
  // separate entries for 9042 and 9001.
  formKey.current = () => storage.getUserId();
  storage.saveLoginToken('next', '9042');
  const ofNext = readingsKey(5, 1);
  await keepReadings(ofNext, { measurementRecords: [] });
  storage.saveLoginToken('own', '9001');
  const own = readingsKey(5, 1);
  const inspectionInfo = { id: 5, items: [{ itemId: 1, isOk: true }] } as MeasurementInfo;
  // Writes the user's readings and switches the login before sending ends. The deletion afterwards
  // must still use the key of the user who submitted.
  jest.spyOn(sends, 'sendMeasured').mockImplementation(async () => {
    await keepReadings(own, { measurementRecords: [] });
    storage.saveLoginToken('next', '9042');
    return {};
  });
  expect(await submitBill({ inspectionInfo, progressInfos: [] })).toBe(true);
  // Leaves time for a deletion that may still be running.
  await new Promise((done) => setTimeout(done, 50));
  expect([await loadReadings(own), await loadReadings(ofNext)]).toEqual([null, { measurementRecords: [] }]);
});

test('a bill whose failed item was removed is submitted without the rectification that was entered for it', async () => {
  // Left over from a failed item. The only item that remains has passed.
  const rectification = { needRectification: true, constructionCompanyId: 200, responsibleUserId: 41 };
  const inspectionInfo = { id: 6, items: [{ itemId: 1, isOk: true }], ...rectification } as MeasurementInfo;
  const send = jest.spyOn(sends, 'sendMeasured').mockResolvedValue({});
  await submitBill({ inspectionInfo, progressInfos: [] });
  // The company and the person are cleared with null, not merely left out.
  const stateInfo = { isOk: true, needRectification: false, constructionCompanyId: null, responsibleUserId: null };
  expect(send).toHaveBeenCalledWith(
    expect.anything(),
    { stateInfo: expect.objectContaining(stateInfo) },
    expect.any(String),
  );
});

test('the page for the rectification is not blocked when a failed measurement is submitted from its card', async () => {
  jest.spyOn(predicates, 'isMeasurementCheckCreate').mockReturnValue(true);
  storage.saveTenant(31);
  const bill = { id: 6, qcState: 'staged', creatorId: 31, items: [{ itemId: 1, isOk: false }] } as MeasurementInfo;
  jest.spyOn(loads, 'loadBill').mockResolvedValue({ inspectionInfo: bill, progressInfos: [] });
  const open = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  billActions(bill)
    .find(({ text }) => text === '提交')
    ?.onPress?.();
  await new Promise((done) => setTimeout(done, 100));
  expect(open).toHaveBeenCalledWith(null, 'MeasurementResultPage', { id: 6 });
  // An overlay that stayed open, such as a loading message, would cover the page that has just
  // been opened.
  expect(currentOverlays()).toEqual([]);
});

test.each([
  ['is submitted while its deadline lies ahead', 1, 1],
  ['is not submitted after its deadline has passed', -1, 0],
])('a failed measurement that was saved as a draft %s', async (_what, days, times) => {
  // One day has 86,400,000 milliseconds, so the deadline lies a day ahead or a day back.
  const lastRectificationDate = Date.now() + days * 86_400_000;
  const rectification = { needRectification: true, lastRectificationDate };
  const inspectionInfo = { id: 6, items: [{ itemId: 1, isOk: false }], ...rectification } as MeasurementInfo;
  const send = jest.spyOn(sends, 'sendMeasured').mockResolvedValue({});
  const open = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  await submitBill({ inspectionInfo, progressInfos: [] });
  // Exactly one of the two happens: with times 1 the bill is sent and no page opens, with times 0
  // a page opens and nothing is sent.
  expect([send.mock.calls.length, open.mock.calls.length]).toEqual([times, 1 - times]);
});
