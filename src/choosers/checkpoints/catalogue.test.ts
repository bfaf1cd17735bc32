/*
 * Checks how a flat list is split into groups and items, and which of them a search finds.
 */
import { findItems, readCatalogue } from './catalogue';

/**
 * Entry 2 names its parent as text, though the id is a number. Entry 4 is a group without
 * children, and the parent of entry 6 is not in the list.
 */
const records = [
  { id: 1, parentId: null, name: '主体', code: '01' },
  { id: 2, parentId: '1', name: '钢筋', code: '0101' },
  { id: 3, parentId: 2, name: '保护层', code: 'A3' },
  { id: 4, parentId: 2, name: '空目录', hasContent: false },
  { id: 5, parentId: null, name: '资料' },
  { id: 6, parentId: 99, name: '钢结构' },
];
const names = (nodes: readonly { name?: string }[]) => nodes.map(({ name }) => name);

test('a flat catalogue becomes groups and items', () => {
  const catalogue = readCatalogue(records);
  expect(names(catalogue.top)).toEqual(['主体', '资料']);
  expect(names(catalogue.items)).toEqual(['保护层', '资料', '钢结构']);
  expect(catalogue.items.map(catalogue.pathOf)).toEqual(['主体/钢筋/', '', '']);
});

test('if bills follow standards, a top-level entry without a standard is a group', () => {
  // Entry 5 becomes a group, while entry 6 stays an item because it has a parent id.
  const isOtherGroup = ({ parentId }: { parentId?: unknown }) => !parentId;
  expect(names(readCatalogue(records, isOtherGroup).items)).toEqual(['保护层', '钢结构']);
});

test.each([
  ['钢', ['钢结构']],
  ['A3', ['保护层']],
  ['a3', []],
])('a search for %s finds the items %j, but no groups', (words, found) => {
  expect(names(findItems(readCatalogue(records), words))).toEqual(found);
});
