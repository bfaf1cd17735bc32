/*
 * Runs the session's page functions against the stack rules of React Navigation's own router, so
 * that a wrong action shows up as a wrong list of pages. `openStack` builds a session whose
 * `rootNav` hands dispatched actions to the router and keeps the resulting state. The tests act on
 * the session without a `navigation`, which makes it fall back to `rootNav`, and then compare the
 * page names from the bottom of the stack to the top.
 */
import { namedPage } from '../pages';
import '#/platform/testing/browserStorage';
import { type StackActionType, StackRouter } from '@react-navigation/native';
import { AppStorage } from './AppStorage';
import { sessionSlots } from './slots';

const routeNames = ['HomePage', 'ListPage', 'DetailPage', 'LoginPage', 'TenantPage', 'ProjectPage'];

/** A stack that follows the real navigator's rules, but has no views. */
function openStack(...names: string[]) {
  const router = StackRouter({});
  const options = { routeNames, routeParamList: {}, routeGetIdList: {} };
  // Each key equals the page's name, so a test can pass 'ListPage' to `goBack` as a key.
  let state = router.getRehydratedState({ routes: names.map((name) => ({ name, key: name })) }, options);
  const session = new AppStorage();
  session.screens = Object.fromEntries(routeNames.map((name) => [name, () => null]));
  session.rootNav = {
    getState: () => state,
    dispatch: (action) => {
      const next = router.getStateForAction(state, action as StackActionType, options);
      // The router returns null for an action it cannot handle. Throwing fails the test here
      // instead of comparing an unchanged stack.
      if (!next) throw new Error(`${action.type} changed nothing`);
      // A RESET yields just the index and routes that the session sent. Rehydrating completes them
      // into the full state that the next action needs.
      state = router.getRehydratedState(next, options);
    },
  };
  return { session, names: () => state.routes.map(({ name }) => name), top: () => state.routes.at(-1) };
}

// Every row starts with HomePage, ListPage and DetailPage. For `pop(null, 'HomePage')` the name is
// at index 0 of 3, so the count is 3 - 1 - 0 = 2. TenantPage is not in the stack, so the count
// stays 1.
test.each<[string, (session: AppStorage) => void, string[]]>([
  [
    'opens a page',
    (session) => session.pushNext(null, namedPage('ListPage')),
    ['HomePage', 'ListPage', 'DetailPage', 'ListPage'],
  ],
  [
    'replaces a page',
    (session) => session.replaceNext(null, namedPage('ListPage')),
    ['HomePage', 'ListPage', 'ListPage'],
  ],
  ['goes back', (session) => session.goBack(null), ['HomePage', 'ListPage']],
  ['closes a page below', (session) => session.goBack(null, 'ListPage'), ['HomePage', 'DetailPage']],
  ['closes two pages', (session) => session.pop(null, 2), ['HomePage']],
  ['returns to a named page', (session) => session.pop(null, 'HomePage'), ['HomePage']],
  ['leaves only itself without the named page', (session) => session.pop(null, 'TenantPage'), ['HomePage', 'ListPage']],
  ['takes pages out from below', (session) => session.resetActions(null, {}, 1, 1), ['HomePage', 'DetailPage']],
  ['goes to the choice of a project', (session) => session.gotoSwitchProject(), ['TenantPage', 'ProjectPage']],
  ['goes to the login', (session) => session.gotoLogin(), ['LoginPage']],
])('%s', (_what, act, left) => {
  const { session, names } = openStack('HomePage', 'ListPage', 'DetailPage');
  act(session);
  expect(names()).toEqual(left);
});

test('folder pages return to the depth where a move began, and that page receives the parameters', () => {
  const { session, names, top } = openStack('HomePage', 'ListPage', 'DetailPage', 'ListPage', 'DetailPage');
  // With a depth given, the page index is ignored. The stack is cut at 5 - (4 - 2) = 3 pages, and
  // the third receives the parameters.
  session.resetActions(null, { isEdit: false }, 2, 2, 4);
  expect(names()).toEqual(['HomePage', 'ListPage', 'DetailPage']);
  expect(top()?.params).toEqual({ isEdit: false });
});

test('an unknown page does not open, and the user is told why', () => {
  const showMessage = jest.fn();
  sessionSlots.showMessage = showMessage;
  const { session, names } = openStack('HomePage');
  session.pushNext(null, namedPage('TomorrowPage'));
  // Plain objects inherit `constructor`, so a lookup in `screens` that is not limited to own
  // properties would find it.
  session.replaceNext(null, namedPage('constructor'));
  expect(names()).toEqual(['HomePage']);
  expect(showMessage.mock.calls).toEqual([['客户端版本过低，无法打开！'], ['客户端版本过低，无法打开！']]);
});

test('an expired login leads to the login page when it is checked, but not without a network', () => {
  jest.useFakeTimers();
  const { session, names } = openStack('HomePage');
  session.saveLoginToken('token', 1);
  session.saveLoginTokenExp(1);
  sessionSlots.reachesServer = () => false;
  expect(session.checkLoginTokenExp()).toBe(false);
  sessionSlots.reachesServer = undefined;
  expect(session.checkLoginTokenExp()).toBe(true);
  // The check has already returned true, but the page changes only when the timers run.
  expect(names()).toEqual(['HomePage']);
  jest.runAllTimers();
  expect([names(), session.isLogin()]).toEqual([['LoginPage'], false]);
  jest.useRealTimers();
});
