/*
 * Tests how a stored menu becomes the tabs of a home page. Each case writes a menu with store and
 * reads the tab names back with names, so the data pass through the real storage. The setup before
 * each test resets the local configuration, so a portal branch chosen in one case doesn't reach
 * the next.
 */
import '#/transport/testing/localServer';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { loadTabs } from './loadTabs';

const project = '2001';
const Page = () => null;

/**
 * The key of an entry serves as its id and name, unless the entry brings its own, like the empty
 * name of "nameless".
 */
const store = (entries: Record<string, Partial<MenuItem>>) =>
  storage.setActionRightsAll(project, {
    availableMenus: [
      Object.fromEntries(Object.entries(entries).map(([id, entry]) => [id, { id, name: id, ...entry }])),
    ],
    availableModules: [{}],
    onlineOnlyMenus: [{}],
  });
const names = (addsOwnPage = false) => loadTabs('root', project, addsOwnPage).map(({ entry }) => entry.name);

beforeEach(() => {
  storage.saveLastTenant(101);
  storage.saveProject(project, '');
  storage.saveLocalConfig({}, 101);
  storage.screens = { Known: Page, MyPage: Page };
});

const tab = { type: 'Known', showType: 1 };

test('the tabs are the visible entries whose pages this client has', () => {
  store({
    root: { children: ['a', 'text', 'hidden', 'newer', 'path', 'nameless'] },
    a: tab,
    text: { ...tab, showType: '1' as unknown as number },
    hidden: { ...tab, showType: 2 },
    newer: { ...tab, type: 'Unknown' },
    path: { ...tab, type: 'Unknown', path: 'Known' },
    nameless: { ...tab, name: '' },
  });
  // "hidden" fails by its showType, "newer" by its unknown page and "nameless" by its name, which
  // may be empty only in the first tab. "path" passes because path is looked up before type.
  expect(names()).toEqual(['a', 'text', 'path']);
});

test("the user's own page is always available", () => {
  store({ root: { children: ['only'] }, only: tab });
  expect(names()).toEqual(['only']);
  expect(names(true)).toEqual(['only', '我的']);
  store({ root: { children: [] } });
  // An empty menu gets the substitute tab even without addsOwnPage.
  expect(names()).toEqual(['我的']);
});

// Branch 1 is "second", whose child is "inner". Branch 0 has no children and branch 7 doesn't
// exist, so the tabs of the root remain.
test.each([
  [undefined, ['first', 'second']],
  [1, ['inner']],
  [0, ['first', 'second']],
  [7, ['first', 'second']],
])('after a change of the portal to branch %s of the menu, the tabs are %j', (menuIndex, expected) => {
  storage.saveLocalConfig({ orgId: 1, orgType: 'PROJECT', menuIndex }, 101);
  store({
    root: { children: ['first', 'second'] },
    first: tab,
    second: { ...tab, children: ['inner'] },
    inner: tab,
  });
  expect(names()).toEqual(expected);
});
