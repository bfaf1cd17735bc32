/*
 * Stores small menus by id and checks what menuChildren and sortMenu make of them. menuChildren
 * reads the children of "page", drops what the connection state rules out and nests the rest.
 * sortMenu then assigns them to places, which the tests compare by id. Both tests use the same
 * storage, so each stores its own menu first.
 */
import '#/transport/testing/localServer';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';
import { menuChildren, sortMenu } from '.';

const project = '2001';

/** Stores menu entries by id, with the ids of their children. The menu of the page has the id "page". */
const store = (entries: Record<string, Partial<MenuItem>>, onlineOnly: string[] = []) =>
  storage.setActionRightsAll(project, {
    availableMenus: [
      Object.fromEntries(Object.entries(entries).map(([id, entry]) => [id, { id, name: id, ...entry }])),
    ],
    availableModules: [{}],
    onlineOnlyMenus: [Object.fromEntries(onlineOnly.map((id) => [id, id]))],
  });

/** The ids of the entries at each place that is not empty. */
const places = () =>
  Object.fromEntries(
    Object.entries(sortMenu(menuChildren('page', project)))
      .filter(([, entries]) => entries.length)
      .map(([place, entries]) => [place, entries.map(({ id }: { id?: unknown }) => id)]),
  );

beforeEach(() => {
  storage.saveLastTenant(101);
  storage.saveProject(project, '');
  // Despite the setter's name, true means online here; the second test passes false to go offline.
  storage.setOfflineState(true);
});

test('the type of an entry determines its place', () => {
  store({
    page: { children: ['left', 'top', 'plain', 'tool', 'right', 'right2', 'header'] },
    left: { type: 'leftBarItem', children: ['drawer'] },
    drawer: {},
    top: { type: 'header', children: ['band'] },
    band: {},
    plain: { type: 'SectionSmallItemsView', children: ['app'] },
    app: {},
    tool: { type: 'rightBarItem', isToolkit: true, children: ['gone'] },
    right: { type: 'rightBarItem', children: ['search'] },
    search: {},
    right2: { type: 'rightBarItem', children: ['scan'] },
    scan: {},
    // Without children, it adds nothing to the header.
    header: { type: 'header' },
  });
  // Places named by a type receive the group's children, while sections and toolkits receive the
  // entry itself. The toolkit flag is tested before the type, so "tool" leaves rightBarItems
  // alone. "right2" replaces the list of "right", so "search" is lost.
  expect(places()).toEqual({
    leftBarItems: ['drawer'],
    headers: ['band'],
    sections: ['plain', 'header'],
    toolkits: ['tool'],
    rightBarItems: ['scan'],
  });
});

test('offline, entries that need the network are hidden, and so are groups that have no other entries', () => {
  const entries = {
    page: { children: ['both', 'online', 'alone'] },
    both: { children: ['a', 'b'] },
    online: { children: ['c'] },
    alone: {},
    a: { moduleCode: 'M', code: 'a.offline' },
    b: { moduleCode: 'M' },
    c: { moduleCode: 'M' },
  };
  store(entries, Object.keys(entries));
  expect(places()).toEqual({ sections: ['both', 'online', 'alone'] });
  storage.setOfflineState(false);
  const sections = menuChildren('page', project);
  // Every id was stored as online-only, yet "both", "a" and "alone" remain. "online" goes because
  // its only child is hidden, whereas "alone" never had children and stays as a section.
  expect(sections.map(({ id, children }) => [id, children.map((child) => child.id)])).toEqual([
    ['both', ['a']],
    ['alone', []],
  ]);
});
