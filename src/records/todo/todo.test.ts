/*
 * Tests the merged to-do list and its count against mocked services and rights. Before each test,
 * all three rights are granted and each source gets a few records, so a test changes only what it
 * is about. The helpers turn the callback style of the list functions into promises, one for the
 * items and one for the failure. The tests cover order, rights, partial and total failure, and
 * work without a network.
 */
import '#/platform/testing/browserStorage';
import { act, screen } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { FixPointTask } from '#/services/fixedPoints';
import * as api from '#/services/todo';
import { NetWorkUtil } from '#/transport/network';
import { Toast } from '#/widgets/overlay/Toast';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { getStandardToDoList, getStandardToDoListNum, getToDoList, getToDoListNum, type ToDoItem, todoSlots } from '.';

/**
 * The mocked predicates read this object when they are called, so a test can withdraw a right
 * after the setup by changing it in place.
 */
const holds = { safety: true, statistics: true, rounds: true };
/**
 * The user of these tests has the id 1. 'open' matches by userId and 'late' by the 1 in '3,1',
 * while the colleague's round matches neither way and must be filtered out.
 */
const rounds: FixPointTask[] = [
  { id: 'open', taskEndDate: 20, userId: 1 },
  { id: "a colleague's", taskEndDate: 20, userId: 2, allAssignmentUserId: '' },
  { id: 'late', taskEndDate: 5, userId: 2, allAssignmentUserId: '3,1' },
];
/**
 * The cast to never lets the same helper stand in for differently typed service results.
 */
const answer = <T>(data: T) => Promise.resolve(data) as never;

let safety: jest.SpyInstance;
beforeEach(() => {
  storage.saveLoginToken('token', 1);
  storage.saveTenant(1);
  Object.assign(holds, { safety: true, statistics: true, rounds: true });
  jest.spyOn(AuthorityUtil, 'isSafetyBrowser').mockImplementation(() => holds.safety);
  jest.spyOn(AuthorityUtil, 'hasPatrolInspectionSafetyBrowserAuthority').mockImplementation(() => holds.statistics);
  jest.spyOn(AuthorityUtil, 'isBrowseFixPoint').mockImplementation(() => holds.rounds);
  safety = jest.spyOn(api, 'getSafetyToDoList').mockReturnValue(answer([{ id: 'bill', updateTime: 20 }]));
  jest.spyOn(api, 'getStatisticToDoList').mockReturnValue(
    answer([
      { id: 'praise', updateTime: 20, inspectionType: 'practice', qcState: 'reviewed' },
      { id: 'patrol', updateTime: 10, qcState: 'unrectified' },
    ]),
  );
  // This is a plain assignment that restoreAllMocks does not undo. Setting it before each test
  // removes what an earlier test has put there.
  todoSlots.openFixPointTasks = async () => rounds;
});
afterEach(() => {
  Toast.hide();
  jest.restoreAllMocks();
});

const list = () => new Promise<ToDoItem[]>((done) => void getToDoList({ projectId: '2001' }, done));
const failureOf = (ask: typeof getToDoList) =>
  new Promise<unknown>((done) => void ask({ projectId: '2001' }, (_items, failure) => done(failure)));
const count = (ask: typeof getToDoListNum) => new Promise<number | undefined>((done) => void ask('2001', done));
const ids = async () => (await list()).map(({ id }) => id);

test('the list starts with the oldest item and omits rounds of others', async () => {
  // The times are 5, 10, 20, 20 and 20. The three items with the same time stay in the order
  // rounds, statistics, safety, so a change in how the sources are joined shows up here.
  expect(await ids()).toEqual(['late', 'patrol', 'open', 'praise', 'bill']);
  expect(await count(getToDoListNum)).toBe(5);
  // 'praise' is a reviewed quality practice, for which fromStatistics leaves the state text empty.
  expect((await list()).find(({ id }) => id === 'praise')).toMatchObject({ qcStateShow: '' });
});

test('to-dos that the user may not browse are neither requested nor shown', async () => {
  Object.assign(holds, { safety: false, statistics: false, rounds: false });
  expect(await ids()).toEqual([]);
  expect(safety).not.toHaveBeenCalled();
});

test('if one source fails, the others are still shown, and the user is told why one is missing', async () => {
  const tell = jest.spyOn(Toast, 'info');
  safety.mockRejectedValue(new Error('503'));
  expect(await ids()).toEqual(['late', 'patrol', 'open', 'praise']);
  expect(tell).toHaveBeenCalledTimes(1);
  // The count leaves out the failed source as well: five items less the one safety bill.
  expect(await count(getToDoListNum)).toBe(4);
});

test("if the rights couldn't be loaded, the list reports an error instead of being empty", async () => {
  const code = AuthorityUtil.Tellan_Safety_Check_For_Mobile;
  // This module info has no wasLoaded, so a failed request for its rights is passed on instead of
  // being read as a missing right.
  jest.spyOn(AuthorityUtil, 'getModuleInfoByCode').mockReturnValue({ id: '1', code, name: '安全检查' });
  // Only the safety module's request fails. The other modules' rights load, so their predicates
  // decide.
  jest
    .spyOn(AuthorityUtil, 'getModuleAuthTargets')
    .mockImplementation((_project, asked) => (asked === code ? Promise.reject(new Error('503')) : answer([])));
  Object.assign(holds, { safety: false, statistics: false, rounds: false });
  expect(await failureOf(getToDoList)).toEqual(new Error('503'));
  // Once another source has items, the same failure no longer replaces the list: both statistics
  // records appear, sorted by time.
  Object.assign(holds, { statistics: true });
  expect(await ids()).toEqual(['patrol', 'praise']);
});

test('a list that fails to load reports the error instead of being empty', async () => {
  const tell = jest.spyOn(Toast, 'info');
  safety.mockRejectedValue(new Error('503'));
  jest.spyOn(api, 'getStatisticToDoList').mockRejectedValue(new Error('503'));
  todoSlots.openFixPointTasks = () => Promise.reject(new Error('503'));
  jest.spyOn(api, 'getTaskApprovalList').mockRejectedValue(new Error('503'));
  expect(await failureOf(getToDoList)).toEqual(new Error('503'));
  expect(await failureOf(getStandardToDoList)).toEqual(new Error('503'));
  // One message for each of the two lists, however many sources failed in each.
  expect(tell).toHaveBeenCalledTimes(2);
  expect(await count(getToDoListNum)).toBeUndefined();
});

test('without a network, the rounds on the device are shown, and the count reports the problem', async () => {
  jest.spyOn(NetWorkUtil, 'isNetWorkConnected').mockResolvedValue(false);
  const tell = jest.spyOn(Toast, 'info');
  // Only the rounds come from the device. The mocked safety and statistics records would appear
  // here if they were still requested.
  expect(await ids()).toEqual(['late', 'open']);
  expect(tell).not.toHaveBeenCalled();
  expect(await count(getStandardToDoListNum)).toBeUndefined();
  expect(tell).toHaveBeenCalledWith('暂无网络，请稍后重试');
  // With no rounds on the device either, the list reports the missing network instead of being
  // empty.
  todoSlots.openFixPointTasks = async () => [];
  expect(await failureOf(getToDoList)).toMatchObject({ OffNetWork: true });
});

test.each([
  ['with a network', true],
  ['without one', false],
])('the message about a to-do that was just dealt with stays while the list reloads, %s', async (_, isConnected) => {
  jest.spyOn(NetWorkUtil, 'isNetWorkConnected').mockResolvedValue(isConnected);
  todoSlots.openFixPointTasks = async () => [];
  renderOverlays();
  // The message is put up first, so that a reload which hides or replaces it makes the last
  // expectation fail.
  await act(async () => Toast.success('已存入待同步单据'));
  await act(async () => void (await list()));
  expect(screen.getByText('已存入待同步单据')).toBeTruthy();
});
