import '#/transport/testing/localServer';
import type { MenuItem } from '#/core/records';
import * as client from '#/platform/client';
import * as connection from '#/transport/network/connection';
import { buildAvailableMenus } from './menuTree';

const folder = (id: string, parentId: string, children: string[]): MenuItem => ({ id, parentId, name: id, children });
const entry = (id: string, more: Partial<MenuItem> = {}): MenuItem => ({
  id,
  parentId: 'home',
  name: id,
  moduleCode: 'held',
  extData: { onlineOnly: false },
  children: [],
  ...more,
});

/** Builds a menu with one folder, for a user who has the module "held". */
const built = (...entries: MenuItem[]) =>
  buildAvailableMenus(
    [
      folder('top', '', ['home']),
      folder(
        'home',
        'top',
        entries.map(({ id }) => String(id)),
      ),
      ...entries,
    ],
    ['held'],
  );

afterEach(() => jest.restoreAllMocks());

test.each<[string, boolean, Partial<MenuItem>]>([
  ['a module that the user has', true, {}],
  ['a module that the user lacks', false, { moduleCode: 'other' }],
  ['a module that needs no right', true, { moduleCode: 'other', ignoreAuth: true, isModule: true }],
  ['an entry that needs no right, but is no module', false, { moduleCode: 'other', ignoreAuth: true }],
  ['an entry for this menu version', true, { code: 'site.v2.home' }],
  ['an entry for a newer menu version', false, { code: 'site.v3.home' }],
  ['a version with two digits, which is invalid', true, { code: 'site.v12.home' }],
  ['an entry hidden by the server', false, { showType: 2 }],
  ['an entry without a list of children', false, { children: undefined }],
])('%s: shown %s', (_, isShown, more) => {
  const { menus } = built(entry('a', more));
  expect(Boolean(menus.a)).toBe(isShown);
  // A folder disappears with the last of its entries.
  expect(menus.root?.children).toEqual(isShown ? ['home'] : []);
});

test('the web edition hides entries that only work on phones', () => {
  const settings = entry('a', { moduleCode: undefined, type: 'OffineDataManagerPage' });
  expect(built(settings).menus.a).toBeDefined();
  jest.spyOn(client, 'isWebClient').mockReturnValue(true);
  expect(built(settings).menus.a).toBeUndefined();
});

test('a folder that lists itself and its parents keeps its other entries', () => {
  const { menus } = built(entry('a', { moduleCode: undefined, children: ['a', 'home', 'b'] }), entry('b'));
  expect(menus.a?.children).toEqual(['b']);
});

test.each([
  ['quality.offline', true],
  ['quality.offline1', true],
  ['quality.offline2', false],
  ['quality.offline11', false],
  ['quality', false],
])('in offline mode the code %s is usable: %s', (code, isUsable) => {
  jest.spyOn(connection, 'isOfflineModal').mockReturnValue(true);
  expect(Boolean(built(entry('a', { code })).menus.a)).toBe(isUsable);
});

test('returns the entries that need the network, and the codes of the modules to load', () => {
  const { onlineOnly, moduleCodes } = built(
    entry('a'),
    entry('b', { extData: undefined }),
    entry('c', { code: 'Tellan_Document_For_Mobile' }),
    entry('d', { moduleCode: 'other' }),
  );
  expect(onlineOnly).toMatchObject({ b: 'b', c: '文档中心' });
  expect(onlineOnly).not.toHaveProperty('a');
  expect(moduleCodes).toEqual(['held', 'held', 'held']);
});
