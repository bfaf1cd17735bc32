import { groupRows, toEntries } from './sections';

const titleOf = (row: string) => row.charAt(0);
const rowKey = (row: string) => row;

test('rows with a title that appeared before are added to its section', () => {
  expect(groupRows(['b1', 'a1', 'b2', 'c1', 'a2'], titleOf)).toEqual([
    { key: 'b', data: ['b1', 'b2'] },
    { key: 'a', data: ['a1', 'a2'] },
    { key: 'c', data: ['c1'] },
  ]);
});

test('visible sections keep their order when their first rows disappear, and new ones are added in their place', () => {
  const order = groupRows(['n1', 'b1', 'c1', 'a1', 'b2'], titleOf, ['a', 'x', 'b', 'c']).map(({ key }) => key);
  expect(order).toEqual(['n', 'a', 'b', 'c']);
});

test('each section contains its title and rows, and all keys are unique', () => {
  const sections = [
    { key: 'a', data: ['1', '2', '3'] },
    { key: 'b', data: ['1'] },
    { key: 'c', data: ['1', '1'] },
  ];
  const entries = toEntries(sections, { rowKey, titles: true, columns: 2 });
  expect(entries.map((entry) => (entry.kind === 'rows' ? entry.rows.join('') : entry.section.key))).toEqual([
    ...['a', '12', '3'],
    ...['b', '1'],
    ...['c', '11'],
  ]);
  const single = toEntries(sections, { rowKey });
  expect(new Set(single.map(({ key }) => key)).size).toBe(single.length);
});
