/*
 * Runs the badge components against a local server, from the request through the stored counts to
 * the text on the screen. Each test starts with a reset server, empty storage and a session in
 * project 2001. Components are taken by name from the registry and rendered on a page with a
 * minimal navigation object, so that a test can imitate leaving and returning. Module settings and
 * replies are replaced where a test is about how a reply is read.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, render, waitFor } from '@testing-library/react-native';
import type { ComponentType, ReactNode } from 'react';
import type { ModuleExtData } from '#/core/records';
import type { FeatureRegistry } from '#/core/registry';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside a function and imported above only as types, so they are loaded
 * when the function is called and not together with this file.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/core/lookup') as typeof import('#/core/lookup')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/services/messages') as typeof import('#/services/messages')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('.') as typeof import('.')),
  ...(require('./cachedBadges') as typeof import('./cachedBadges')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  // The order matters: the login needs the reset server, and the session must be open before a
  // tenant and project are chosen.
  await server.reset();
  client.storage.resetStorageData();
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

const view = (name: string, props: object) => {
  // The name is looked up at run time, so the registry's own type is given up here and props are
  // not checked.
  const View = (client.BadgeViewsRegistry as FeatureRegistry).views[name] as ComponentType<object>;
  return <View key={name} {...props} />;
};

/** Renders views on a page that the user can leave and open again. */
const showPage = (content: ReactNode) => {
  const events = new EventTarget();
  // Only the two members that these tests need. The cast to any below hides that the rest of the
  // navigation object is absent.
  const navigation = {
    isFocused: () => true,
    addListener: (name: string, listener: () => void) => {
      events.addEventListener(name, listener);
      return () => events.removeEventListener(name, listener);
    },
  };
  const page = render(<NavigationContext.Provider value={navigation as any}>{content}</NavigationContext.Provider>);
  const comeBack = () =>
    act(() => {
      // Blur comes before focus, as when a user leaves the page and then returns to it.
      for (const name of ['blur', 'focus']) events.dispatchEvent(new Event(name));
    });
  return { ...page, comeBack };
};

const entry = { code: 'todo.CachedBadgeView.BK_TODO' };
/**
 * The server's routes write the parameter as :projectId, whereas the client's paths use
 * {projectId}.
 */
const fixedAddress = '/badge/:projectId/badges/fetchBadges';

test('a loaded count is shown on every entry with its key, and not in the next project', async () => {
  const page = showPage([
    view('DefaultBadgeDataView', {}),
    view('CachedBadgeView', { item: entry }),
    view('ModuleBadgeView', { moduleCode: 'TODO' }),
  ]);
  // The two places are the menu entry and the module view. Both get the count from one loader.
  await waitFor(() => expect(page.getAllByText('3')).toHaveLength(2));
  // The loader is gone before the project changes, so the last expectation concerns stored counts
  // and not a new request.
  page.unmount();
  client.storage.saveProject('2002', '滨江花园二期');
  expect(showPage(view('CachedBadgeView', { item: entry })).queryByText('3')).toBeNull();
});

test.each([
  ['project', () => client.storage.saveProject('2002', '滨江花园二期')],
  ['user', () => client.storage.saveLoginToken('another', '9042')],
])('counts that arrive after a change of %s are ignored', async (_, change) => {
  // The delay leaves time to change the project or user while the reply is still on its way.
  await server.delay(fixedAddress, 200);
  const page = showPage([view('DefaultBadgeDataView', {}), view('CachedBadgeView', { item: entry })]);
  // The change must come after the request has gone out. Otherwise the request would already
  // belong to the new project or user, and nothing would arrive late.
  await waitFor(async () => expect((await server.requests()).at(-1)?.path).toMatch(/fetchBadges$/));
  change();
  // Waits longer than the 200 ms delay, so the late reply has arrived before the stored counts are
  // checked.
  await act(() => new Promise((done) => setTimeout(done, 300)));
  expect(client.readBadges()).toEqual({});
  expect(page.queryByText('3')).toBeNull();
});

test('a project in offline mode sends no request', async () => {
  client.setOfflineModal(true);
  showPage(view('DefaultBadgeDataView', {}));
  // An absent request cannot be awaited, so the test gives one 50 ms to appear.
  await act(() => new Promise((done) => setTimeout(done, 50)));
  expect((await server.requests()).filter(({ path }) => path.includes('fetchBadges'))).toEqual([]);
});

const webCount = { badgeKey: 'BK_TODO', data: 9, platForm: 'web' };
test.each([
  ['a text that holds a number', [{ badgeKey: 'BK_TODO', data: '12' }], '12'],
  ['more than fit', [{ badgeKey: 'BK_TODO', data: 120 }], '99+'],
  ['zero as text', [{ badgeKey: 'BK_TODO', data: '0' }], undefined],
  ['a count for the web client alone', [webCount], '5'],
  ['another key', [{ badgeKey: 'BK_OTHER', data: 7 }], '5'],
  ['no list', { badgeKey: 'BK_TODO', data: 7 }, '5'],
])('a badge that shows 5 receives %s', (_, saved, shown) => {
  // The badge starts at 5, so a row that expects '5' shows that the saved data was ignored, not
  // merely that nothing was drawn.
  client.saveBadgesData([{ badgeKey: 'BK_TODO', data: 5 }]);
  const page = showPage(view('CachedBadgeView', { item: entry }));
  act(() => client.saveBadgesData(saved));
  // CachedBadgeView renders null for a count of 0, which can leave the page without a root to
  // search. That is read as no text.
  const texts = page.root ? page.queryAllByText(/\d/).map((text) => text.props.children) : [];
  expect(texts.map(String)).toEqual(shown ? [shown] : []);
});

/**
 * Stores one module M with the given settings for project 2001, so that its settings are found
 * without asking the server.
 */
const setUpModule = (extData: ModuleExtData) =>
  client.storage.setActionRightsAll('2001', {
    availableMenus: [{}],
    availableModules: [{ M: { id: 1, code: 'M', name: '模块', extData } }],
    onlineOnlyMenus: [{}],
  });

/**
 * With the answer below, the three paths cover a text with decimals, which is cut from '7.9' to 7,
 * a zero that is kept, and a missing branch whose key must not appear.
 */
const places = [
  { dataPath: 'data.todo.count', badgeKey: 'BK_A' },
  { dataPath: 'data.none', badgeKey: 'BK_B' },
  { dataPath: 'data.gone.count', badgeKey: 'BK_C' },
];
const answer = { todo: { count: '7.9' }, none: 0 };

// The body is what the client finds as the reply's data. The row for MultipleBadgeDataView
// therefore needs another 'data' level, because that loader starts its paths inside the reply's
// data.
test.each([
  ['GCBadgeDataView', '/safety/:projectId/badges/fetchBadges', [{ badgeKey: 'BK_A', data: 2 }], { BK_A: 2 }],
  ['PTBadgeDataView', '/task/:projectId/tasks/countByConfig', { BK_A: 1, BK_B: 4 }, { BK_A: 1, BK_B: 4 }],
  [
    'XWPTBadgeDataView',
    '/lum-ora/:projectId/badges/fetchBadges',
    { code: 'success', data: { badgeKey: 'BK_A', data: 6 } },
    { BK_A: 6 },
  ],
  ['XWPTBadgeDataView', '/lum-ora/:projectId/badges/fetchBadges', { code: 'error', data: [{ badgeKey: 'BK_A' }] }, {}],
  ['ThirdBadgeDataView', '/own/:projectId/counts', answer, { BK_A: 7, BK_B: 0 }],
  ['MultipleBadgeDataView', '/own/:projectId/counts', { data: answer }, { BK_A: 7, BK_B: 0 }],
  ['ThirdBadgeDataView', '/own/:projectId/counts', answer, { BK_A: 7, BK_B: 0 }, '{host}'],
])('%s reads the response of %s', async (name, path, body, counts, host = '') => {
  // One source serves both kinds of settings: its fields lie directly in the module's settings for
  // ThirdBadgeDataView and again in badgeConfigs for MultipleBadgeDataView.
  const source = { badgeDataUrl: `${host}/own/{projectId}/counts`, badgesConfig: places };
  setUpModule({ ...source, badgeConfigs: [source, { ...source, badgeDataUrl: '' }] });
  // Despite the method's name, status 200 makes this a successful reply with a chosen body.
  await server.fail(path, { status: 200, body });
  showPage(view(name, { menuItem: { moduleCode: 'M' } }));
  const address = path.replace(':projectId', '2001');
  await waitFor(async () => expect((await server.requests()).map((one) => one.path)).toContain(address));
  // The request is recorded before its reply has been stored, so the test waits a little longer.
  // This also gives rows that expect no counts a chance to fail.
  await act(() => new Promise((done) => setTimeout(done, 50)));
  // Reduces the stored entries to key and count, so the expectation does not depend on how they
  // are stored.
  expect(Object.fromEntries(Object.values(client.readBadges()).map((one) => [one.badgeKey, one.data]))).toEqual(counts);
});

test('reloads the number of unread messages each time the user returns', async () => {
  const page = showPage(view('NumberMessageBadgeView', {}));
  await waitFor(() => expect(page.getByText('2')).toBeTruthy());
  const ask = await server.as('zhanggong');
  // Asks the server directly for an unread message, because the badge knows only their number.
  const [unread] = (await ask('/message/messages?isRead=false')).json<{ content: { id: number }[] }>().content;
  await client.messageRead(unread?.id ?? 0);
  page.comeBack();
  // One of two messages was read, so 1 appears only if the return to the page has loaded the
  // number again.
  await waitFor(() => expect(page.getByText('1')).toBeTruthy());
});
