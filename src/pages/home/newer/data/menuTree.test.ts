/*
 * Checks how a flat list of menu entries becomes a sorted tree, which part of it a user's rights
 * leave visible, and which entries stand for the project and enterprise levels. The tests share
 * one tree, built once when the module loads, so none of them may change it.
 */
import '#/platform/testing/browserStorage';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { buildMenuTree, groupsBelow, menuFor, portalsOf } from './menuTree';

const entry = (id: string, parentId = '', more: Partial<MenuItem> = {}): MenuItem => ({
  id,
  parentId,
  name: id,
  visible: true,
  ...more,
});

/**
 * The list names "works" before "portal" although its order number is higher, so the sorting has
 * something to do. "lost" has an unknown parent and "nameless" has no id, so neither becomes a
 * child or a root.
 */
const tree = buildMenuTree([
  entry('works', '', { orderNum: 2 }),
  entry('portal', '', { orderNum: 1 }),
  entry('others', 'portal', { config: { portalType: 'PROJECT' } }),
  entry('projects', 'works', { config: { portalType: 'PROJECT' } }),
  entry('site', 'projects', { visible: false }),
  entry('safety', 'site', { moduleCode: 'safety', orderNum: 2 }),
  entry('quality', 'site', { moduleCode: 'quality', orderNum: 1 }),
  entry('bills', 'quality', { moduleCode: 'bills' }),
  entry('enterprise', 'works', { config: { portalType: 'ENTERPRISE' } }),
  entry('board', 'enterprise', { moduleCode: 'board', ignoreAuth: true }),
  entry('old', 'projects', { moduleCode: 'quality', visible: false }),
  entry('lost', 'nowhere', { moduleCode: 'quality' }),
  { name: 'nameless', id: '' },
]);

test('entries are sorted and placed below their parents', () => {
  expect(tree.rootMenus).toEqual(['portal', 'works']);
  // "site" and "old" both lack an order number, and the sort is stable, so "site" stays first.
  const [site] = groupsBelow(tree, 'projects');
  expect(site?.children.map(({ id }) => id)).toEqual(['quality', 'safety']);
});

// With only "bills" held, the walk up from it also shows "quality", "site", "projects" and
// "works". With nothing held, "board" still appears because of ignoreAuth and brings its parents
// along.
test.each<[string, string[], Record<string, string[]>]>([
  // A group is shown if it contains a visible entry. So is an app that has visible entries below it.
  ['some modules', ['quality', 'bills'], { projects: ['site'], site: ['quality'], quality: ['bills'] }],
  ['only the group below an app', ['bills'], { projects: ['site'], site: ['quality'], quality: ['bills'] }],
  ['nothing', [], { works: ['enterprise'], enterprise: ['board'] }],
])('a user with rights for %s sees only the entries for them', (_what, held, children) => {
  const menu = menuFor(tree, held);
  for (const [id, ids] of Object.entries(children)) expect(menu[id]?.children).toEqual(ids);
  expect(menu).not.toHaveProperty('safety');
  // Its module is held in the first case, but the entry itself is not visible.
  expect(menu).not.toHaveProperty('old');
  expect(menu.board).toBeDefined();
});

test("the enterprise's level is shown only to users with one of its modules", () => {
  const board: ModuleRecord = { id: '1', code: 'board', name: '' };
  // A module counts for the enterprise's level only if its record has isEnterprise.
  expect(portalsOf(tree, { board }).enterprise).toBeUndefined();
  const portals = portalsOf(tree, { board: { ...board, isEnterprise: true } });
  // Two entries have the type PROJECT, and the later one in the list wins unless a tab narrows the
  // search.
  expect([portals.project?.id, portals.enterprise?.id]).toEqual(['projects', 'enterprise']);
  expect(portalsOf(tree, {}, 'portal').project?.id).toBe('others');
});
