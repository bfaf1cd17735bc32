/*
 * Tests how the standard of the checked items sets a bill's deadline, first on the functions alone
 * and then through the pages. The page tests log in to a local test server, open a real bill and
 * inspect the body of the commit request that a button sends. A spy on the edition setting
 * switches the rule on or off, and is renewed for each test because the cleanup restores all
 * mocks. The helpers build on each other: a user must be logged in before a bill is looked up, and
 * a page must be open before a button is pressed.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { type ComponentType, createElement } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { dayFromToday } from '#/core/days';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so they are loaded when the helper calls it and
 * not by imports at the top. The tests reach them through `client`, which gives the spies and the
 * pages the same instances.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/edition') as typeof import('#/core/edition')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/bills') as typeof import('#/bills')),
  ...(require('#/rights/AuthorityUtil') as typeof import('#/rights/AuthorityUtil')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('../billPages') as typeof import('../billPages')),
  SafetyCreatePage: (require('../create/SafetyCreatePage') as typeof import('../create/SafetyCreatePage')).default,
  ...(require('./safety') as typeof import('./safety')),
  ...(require('./standardDeadline') as typeof import('./standardDeadline')),
}));

/**
 * Replaces one of the two conditions for a standard deadline. The other, whether standards exist,
 * is left as it is.
 */
const settle = (isSettled: boolean) => {
  jest.spyOn(client.EditionConfig, 'safetyForceUseStandard').mockReturnValue(isSettled);
};
beforeEach(() => settle(true));
// A toast left open would otherwise still be there in the next test.
afterEach(() => {
  client.Toast.hide();
  jest.restoreAllMocks();
});

/**
 * Here `lastRectificationDate` is a number of days, as in the catalogue. In a bill the field of
 * the same name is a point in time, as in `stored`.
 */
const item = (id: number, lastRectificationDate?: number) => ({ id, name: `${id}`, lastRectificationDate });
const week = item(1, 7);
const threeDays = item(2, 3);
const dayless = item(3);
/**
 * 20 days lie far from the 3 and 7 days of the items, so a kept deadline cannot be mistaken for a
 * newly calculated one.
 */
const stored = { lurkingPerilItems: [week, threeDays], lastRectificationDate: dayFromToday(20).getTime() };

// Whether a bill keeps its deadline depends on the joined ids. Stored '1,2' matches [week,
// threeDays], but not '1' or '2,1', so even another order starts a new deadline.
test.each([
  [
    'a new bill gets the shortest deadline of its hazards',
    [week, threeDays, dayless],
    {},
    { days: 3, isStored: false },
  ],
  ['a stored bill keeps its deadline', [week, threeDays], stored, { days: 3, date: stored.lastRectificationDate }],
  ['a stored bill with other hazards gets a new deadline', [week], stored, { days: 7, isStored: false }],
  [
    'a stored bill whose hazards have another order gets a new deadline',
    [threeDays, week],
    stored,
    { days: 3, isStored: false },
  ],
  ['without a standard deadline, the user chooses one', [dayless], {}, undefined],
])('%s', (_name, items, bill, expected) => {
  const found = client.standardDeadline(items, bill);
  if (!expected) return expect(found).toBeUndefined();
  // The calculated date and `isStored: true` are defaults that a row can override. The row with
  // the stored bill replaces the date, and the rows for new deadlines replace `isStored`.
  const date = dayFromToday(expected.days).getTime();
  expect(found).toEqual({ date, isStored: true, ...expected });
  // The same items and bill must give no deadline once the edition does not force the standard.
  settle(false);
  expect(client.standardDeadline(items, bill)).toBeUndefined();
});

// The days are compared as a set: 7 and 7 leave one value and pass, 7 and 3 leave two and are
// refused. An item without days counts as a value of its own, so it also conflicts with 7.
test.each([
  [[week, item(4, 7)], false],
  [[week, threeDays], true],
  [[week, dayless], true],
])('hazards %j need different deadlines: %s', (items, isRefused) => {
  expect(Boolean(client.refuseDifferentDays(items))).toBe(isRefused);
  settle(false);
  expect(client.refuseDifferentDays(items)).toBeUndefined();
});

/**
 * Starts from empty storage, so nothing of the previous user remains. The session must exist
 * before the tenant and project are chosen, and the rights are loaded last, for that project.
 */
const become = async (name: string) => {
  client.storage.resetStorageData();
  await client.openSession(name, await server.login(name));
  await client.changeTenantAndProject('101', '2001', true);
  await client.AuthorityUtil.getModuleAuthTargets('2001', 'Tellan_Integration_Safety_Manage_For_Mobile');
};

/**
 * Takes the first inspection bill in the given state from the server's data. It throws if there is
 * none, so that missing data is not mistaken for a failure of the page.
 */
const billIn = async (qcState: string) => {
  const query = { qcState: 'filter', inspectionType: 'inspection' as const, filter: { qcState: [qcState] } };
  const bill = (await client.loadBills(client.safety, 0, query))?.content[0];
  if (!bill) throw new Error(`no ${qcState} bill`);
  return bill;
};

/**
 * Renders a page without a real navigator. The stub offers the functions that the page is expected
 * to call, and the insets are fixed at zero.
 */
const open = (Page: typeof client.SafetyNewReviewPage | typeof client.SafetyCreatePage, params: object) => {
  const navigation = {
    ...{ goBack: jest.fn(), setOptions: jest.fn(), addListener: () => () => undefined },
    ...{ isFocused: () => true, getState: () => ({ routes: [] }) },
  };
  const props = { navigation, route: { key: 'page', name: 'page', params } };
  render(
    <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
      {createElement(Page as ComponentType<object>, props)}
    </SafeAreaInsetsContext>,
  );
};
const press = async (text: string) =>
  fireEvent.press(await screen.findByText(text), { preventDefault: () => undefined });

/** The body of the request that the button sends. */
const sentBy = async (button: string): Promise<Record<string, unknown>> => {
  const commits = async () => (await server.requests()).filter(({ path }) => path.endsWith('/commit'));
  // No commit may exist before the press. The single one found afterwards must therefore come from
  // this button.
  expect(await commits()).toHaveLength(0);
  await press(button);
  await waitFor(async () => expect(await commits()).toHaveLength(1));
  return JSON.parse((await commits())[0]?.body ?? '');
};

// Each page test runs in both modes. The server is reset first, since the tests change its bills
// and count its commits.
describe.each([true, false])('if the standard determines deadlines: %s', (isSettled) => {
  beforeEach(async () => {
    await server.reset();
    settle(isSettled);
  });

  test('a review', async () => {
    await become('wangjian');
    const { id, lastRectificationDate, lurkingPerilItems: [hazard] = [] } = await billIn('unreviewed');
    // The standard has changed in the meantime.
    const body = { ...hazard, lastRectificationDate: 9 };
    // `fail` replaces the server's answer, here with a successful one: the catalogue now says 9
    // days, while the bill keeps its own date.
    await server.fail('/safety/safetyLurkingPerilItems/:id', { status: 200, body });
    open(client.SafetyNewReviewPage, { qualityCheckListId: id, createType: 'review', inspectionType: 'inspection' });
    fireEvent.changeText(await screen.findByLabelText('现场情况描述'), '已看');
    // With a settled deadline, the review shows the 9 days of the current standard but sends the
    // bill's stored date, marked with `isEntity`. In the other mode the problem is closed, with
    // neither a deadline nor the mark.
    if (isSettled) {
      fireEvent.press(screen.getByRole('switch'), { preventDefault: () => undefined });
      screen.getByText(/^9 天 \/ \d{4}-/);
      expect(await sentBy('问题退回')).toMatchObject({ status: 'notAccepted', lastRectificationDate, isEntity: true });
    } else {
      const sent = await sentBy('问题关闭');
      expect(sent).toMatchObject({ status: 'closed', lastRectificationDate: null });
      expect(sent).not.toHaveProperty('isEntity');
    }
  });

  test('a bill that is changed', async () => {
    await become('zhangjian');
    const { id, lastRectificationDate } = await billIn('unrectified');
    open(client.SafetyCreatePage, { id });
    const sent = await sentBy('提交');
    expect(sent).toMatchObject({ lastRectificationDate });
    // `isSettled || undefined` expects true in one mode and a missing field in the other, not
    // false.
    expect(sent.isEntity).toBe(isSettled || undefined);
    // The line with the days appears once if the standard sets the deadline. Otherwise it is
    // missing, although the date that is sent is the same.
    expect(screen.queryAllByText(/^\d 天 \/ \d{4}-/)).toHaveLength(isSettled ? 1 : 0);
  });
});

test('other hazards set the deadline of their standard, unless their deadlines differ', async () => {
  await server.reset();
  await become('zhangjian');
  const { id } = await billIn('unrectified');
  open(client.SafetyCreatePage, { id });
  // Keeps the item page from opening. The callback is taken from the parameters of the call
  // instead, so the test can play the part of the user's choice.
  const push = jest.spyOn(client.storage, 'pushNext').mockReturnValue(undefined as never);
  await press('全部检查项');
  const { callback } = Object(push.mock.lastCall?.[2]) as { callback: (items: object[]) => void };
  // Two other hazards with 7 days each agree, so they replace the bill's hazards and a new
  // deadline starts today.
  act(() => callback([week, item(4, 7)]));
  await screen.findByText(/^7 天 \//);
  const told = jest.spyOn(client.Toast, 'info');
  // 7 and 3 days differ. The page shows a message and keeps the previous choice, which is why
  // hazards 1 and 4 are sent below.
  act(() => callback([week, threeDays]));
  expect(told).toHaveBeenCalledWith('所选检查项规定整改时限不一致，请重新编辑！');
  const sent = await sentBy('提交');
  expect(sent).toMatchObject({
    lastRectificationDate: dayFromToday(7).getTime(),
    lurkingPerilItems: [{ id: 1 }, { id: 4 }],
  });
  // The deadline is new and not the stored one, so the request must not be marked as keeping it.
  expect(sent).not.toHaveProperty('isEntity');
});
