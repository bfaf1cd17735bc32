/*
 * Checks how hidden nodes become the filter call for the viewer's page. One small model with
 * floors, specialties and systems serves all cases, and each case replays its hide and show steps
 * from an empty set before partsFilter turns the result into a call. The last test checks when the
 * systems tree is offered.
 */
import type { CheckNode } from './treeData';
import { type Hidden, hide, partsFilter, shownOf } from './treeFilter';
import { integratedTabs } from './trees/tabs';

const node = (type: string, id: string, items?: CheckNode[]): CheckNode => ({ type, id, name: id, items });

const floors = [node('floor', '1层'), node('floor', '2层')];
/**
 * The family has no condition of its own, so hiding the ducts is still expressed by their
 * category.
 */
const [ducts, pipes] = [node('category', 'duct', [node('family', '风管')]), node('category', 'pipe')];
const services = node('specialty', '机电', [ducts, pipes]);
const walls = node('specialty', '结构', [node('category', 'wall')]);
/**
 * The second name must match the one in treeFilter.ts, which turns it into an empty systemType.
 */
const systems = [node('specialty', '机电', [node('systemType', '送风'), node('systemType', '未设系统类型')])];
const data = { treeFloorList: floors, treeSpecialtyList: [walls, services], treeSystemList: systems };

const conditions = (...list: object[]) => ['FILTER_ACTION_SHOW_ALL_WITH_CONDITION', list];

// Each row holds a title, the changes in order and the expected call. Hiding all systems gives
// conditions, not HIDE_ALL, because the systems tree does not count as the whole model.
test.each<[string, [nodes: CheckNode[], isHidden: boolean][], unknown[]]>([
  ['nothing is hidden', [], ['FILTER_ACTION_SHOW_ALL']],
  ['a floor', [[[floors[0] as CheckNode], true]], conditions({ levelName: '1层' })],
  ['all floors', [[floors, true]], ['FILTER_ACTION_HIDE_ALL']],
  [
    'all floors, and one shown again',
    [
      [floors, true],
      [[floors[1] as CheckNode], false],
    ],
    conditions({ levelName: '1层' }),
  ],
  ['a specialty by its categories', [[[services], true]], conditions({ categoryId: 'duct' }, { categoryId: 'pipe' })],
  [
    'a specialty, and one of its categories shown again',
    [
      [[services], true],
      [[pipes], false],
    ],
    conditions({ categoryId: 'duct' }),
  ],
  [
    'all systems, of which other elements have none',
    [[systems, true]],
    conditions({ systemType: '送风' }, { systemType: '' }),
  ],
  [
    'everything, and all shown again',
    [
      [[walls, services], true],
      [[walls, services], false],
    ],
    ['FILTER_ACTION_SHOW_ALL'],
  ],
])('hidden: %s', (_what, changes, call) => {
  const hidden = changes.reduce<Hidden>((now, [nodes, isHidden]) => hide(now, nodes, isHidden), new Set());
  expect(partsFilter(data, hidden)).toEqual(call);
});

test('systems can be hidden and shown as long as a part of their specialty is visible', () => {
  const systemTree = integratedTabs[0]?.roots?.at(-1);
  const offers = (hidden: Hidden) => systemTree?.isShown?.(data, hidden);
  expect(offers(new Set())).toBe(true);
  // The pipes are still visible, so the specialty counts as "some" until they are hidden too.
  const half = hide(new Set(), [ducts], true);
  expect([shownOf([services], half), offers(half)]).toEqual(['some', true]);
  expect(offers(hide(half, [pipes], true))).toBe(false);
});
