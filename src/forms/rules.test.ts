/*
 * Checks rules of forms and lists without drawing a view: decimal marks, search and folding of
 * grouped entries, buildings of a segment, ticks and filters in a tree, and the actions on a
 * patrol's card. Most tests are tables of inputs with expected results. The import without names
 * comes first so that it runs before the modules under test are loaded.
 */
import '#/platform/testing/browserStorage';
import { buildMarkedTree, type MarkedNode, toggleMark } from '#/choosers/trees/treeMarks';
import { RightsSet, storage } from '#/core/session';
import { isOwnDraft, mayRectify, mayReview, type PatrolRecord } from '#/records/menuLists/patrolRights';
import { getSegmentBuildings } from './choices/BuildingSelectView';
import { makeForm } from './engine';
import { textLine } from './plainFields';
import { rowsOf, searchEntries, toggled } from './texts/checkEntries';

/**
 * A constant of its own, because the set of closed groups holds the entry objects themselves and
 * the folding test needs this very object.
 */
const group = { id: 1, name: '钢筋' };
const entries = [
  group,
  { id: 2, name: '露筋', parentId: 1 },
  { id: 3, name: '间距', parentId: 1 },
  { id: 4, name: '其他' },
];

// `0,125` can't have a thousands group after a zero, so its comma becomes a point. `1,000` may
// mean a thousand and stays as typed, and `C30,P8` isn't a number at all.
test.each([
  ['36,5', '36.5'],
  ['36。5', '36.5'],
  ['0,125', '0.125'],
  ['1,000', '1,000'],
  ['C30,P8', 'C30,P8'],
])('a line for numbers sends %s as %s', (typed, sent) => {
  const form = makeForm(() => [textLine('temperature', { title: '体温', keyboardType: 'decimal-pad', value: typed })]);
  expect(form.loadData().values).toEqual({ temperature: sent });
});

// `露` occurs only in entry 2, whose group 1 comes along through `parentId`. It doesn't work
// downwards: `筋` matches the group 钢筋, yet its entry 间距 isn't returned.
test.each([
  ['', ['钢筋', '露筋', '间距', '其他']],
  ['露', ['钢筋', '露筋']],
  ['筋', ['钢筋', '露筋']],
  ['没有', []],
])('a search for "%s" also returns the groups of the entries found', (keyword, names) => {
  expect(rowsOf(searchEntries(entries, keyword), new Set()).map(({ entry }) => entry.name)).toEqual(names);
});

test('a closed group hides its entries, and ticks are compared by id', () => {
  expect(rowsOf(entries, new Set([group])).map(({ key }) => key)).toHaveLength(2);
  // The ticked id is a string and the pressed one a number. They count as the same entry, so the
  // press removes the tick instead of adding a second one.
  expect(toggled([{ id: '2' }, { id: 3 }], { id: 2 })).toEqual([{ id: 3 }]);
});

// A filled `segmentIds` takes precedence: with `3,7` the building is in 7 but not in 1, its
// `segmentId`. If the list is empty, `segmentId` decides.
test.each([
  [{ segmentIds: '3,7', segmentId: 1 }, 7, true],
  [{ segmentIds: '3,7', segmentId: 1 }, 1, false],
  [{ segmentIds: '', segmentId: 1 }, '1', true],
  [{ segmentId: 1 }, undefined, false],
])('building %j in segment %s: %s', (building, segmentId, isIn) => {
  expect(getSegmentBuildings([building], { segmentId })).toHaveLength(isIn ? 1 : 0);
  // Without a filter the building is returned, whereas `{ segmentId: undefined }` in the last case
  // finds nothing.
  expect(getSegmentBuildings([building])).toHaveLength(1);
});

test('a tick applies to the whole branch and to its parents, and every changed entry is reported', () => {
  const tree = buildMarkedTree([
    { id: 1, name: '集团' },
    { id: 2, parentId: 1, name: '一公司' },
    { id: 3, parentId: 2, name: '项目甲' },
    { id: 4, parentId: 2, name: '项目乙' },
    { id: 5, parentId: 1, name: '已完工', extData: '{"extData":{"completed":true}}' },
  ]);
  const node = (id: number) => tree.listMap.get(String(id)) as MarkedNode;
  // A parent with a partly ticked branch is `selected` too, so `allSelected` has to tell `part`
  // from `all`.
  const marks = (id: number) => (node(id).selected ? (node(id).allSelected ? 'all' : 'part') : 'none');
  const told: unknown[] = [];
  const press = (id: number) =>
    toggleMark(tree, node(id), { onlyLeafCheck: false, onItemUpdate: ({ name }) => told.push(name) });

  press(3);
  expect([1, 2, 3, 4].map(marks)).toEqual(['part', 'part', 'all', 'none']);
  press(4);
  expect([1, 2, 3, 4].map(marks)).toEqual(['all', 'all', 'all', 'all']);
  // Empties the array that the callback pushes to, so `told` holds only the reports of the third
  // press: the pressed branch from the top down, then its parent.
  told.length = 0;
  press(2);
  expect([1, 2, 3, 4].map(marks)).toEqual(['none', 'none', 'none', 'none']);
  expect(told).toEqual(['一公司', '项目甲', '项目乙', '集团']);
  // Entry 5 is completed according to its `extData` and isn't in the tree, so 集团 could become
  // `all` above without it.
  expect(tree.listMap.has('5')).toBe(false);
});

// 集团 isn't selectable: it is shown as the parent of a match but doesn't match by itself. 一层 below
// the match is included only with `searchShowLeaf`.
test.each([
  ['项目(甲).', true, ['集团', '项目(甲).', '一层']],
  ['项目(甲).', false, ['集团', '项目(甲).']],
  ['集团', false, []],
])('a filter for "%s" treats special characters literally', (keywords, searchShowLeaf, shown) => {
  const list = [
    { id: 1, name: '集团', selectable: false },
    { id: 2, parentId: 1, name: '项目(甲).' },
    { id: 3, parentId: 2, name: '一层' },
  ];
  const nodes = [...buildMarkedTree(list, { keywords, searchShowLeaf }).listMap.values()];
  expect(nodes.filter(({ match }) => match).map(({ name }) => name)).toEqual(shown);
});

describe("actions on a patrol's card", () => {
  const type = 'qualityInspections';
  const me = '41';
  beforeEach(() => {
    jest.spyOn(storage, 'getMemberId').mockReturnValue(me);
    jest.spyOn(storage, 'loadAuthority').mockReturnValue(new RightsSet(['ModifySelf']));
  });
  afterEach(() => jest.restoreAllMocks());

  test.each<[PatrolRecord, string]>([
    [{ qcState: 'unrectified', responsibleUserId: me }, 'rectify'],
    [{ qcState: 'delayed', responsibleUserId: 1, assignmentUsers: [{ userIdTo: me }] }, 'rectify'],
    [{ qcState: 'unrectified', responsibleUserId: me, assignmentUsers: [{ userId: me, reviewed: true }] }, ''],
    [{ qcState: 'unreviewed', reviewers: [{ userId: 1 }, { userId: 41 }] }, 'review'],
    [{ qcState: 'unreviewed', reviewers: [{ userId: 1 }], creatorId: me }, ''],
    [{ qcState: 'unreviewed', creatorId: me }, 'review'],
    [{ qcState: 'staged', creatorId: me }, 'draft'],
    [{ qcState: 'staged', creatorId: 1 }, ''],
  ])('%j: %s', (record, offer) => {
    const full = { ...record, inspectionType: type };
    const offers = [mayRectify(full) && 'rectify', mayReview(full) && 'review', isOwnDraft(full) && 'draft'];
    // Joining the offers makes a case fail if a second action is offered as well.
    expect(offers.filter(Boolean).join()).toBe(offer);
  });
});
