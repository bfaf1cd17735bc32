/*
 * Runs groupsOf over one small register in its three modes.
 */
import { groupsOf, type Marked } from './groups';

/**
 * Entry 3 names its parent as text and must still match the number 1. Entry 6 is a group without
 * hazards, and the parent of entry 7 isn't in the list, so no mode shows it.
 */
const entries = [
  { id: 1, name: '高处作业' },
  { id: 2, parentId: 1, name: '临边作业', selected: true },
  { id: 3, parentId: '1', name: '攀登作业', selected: false },
  { id: 4, parentId: null, name: '起重吊装' },
  { id: 5, parentId: 4, name: '塔吊吊运', selected: true },
  { id: 6, parentId: null, name: '有限空间' },
  { id: 7, parentId: 99, name: '别处' },
];

test.each<[Marked, Record<string, string[]>]>([
  ['selected', { 高处作业: ['临边作业'], 起重吊装: ['塔吊吊运'] }],
  ['unselected', { 高处作业: ['攀登作业'], 有限空间: [] }],
  ['all', { 高处作业: ['临边作业', '攀登作业'], 起重吊装: ['塔吊吊运'], 有限空间: [] }],
])('a register shows %s hazards below their groups', (marked, groups) => {
  // Turned into an object, the result is compared without regard to the order of the groups.
  const shown = groupsOf(entries, marked).map(({ group, sources }) => [group.name, sources.map(({ name }) => name)]);
  expect(Object.fromEntries(shown)).toEqual(groups);
});
