/*
 * Runs each set of rules over the same three versions and compares the names that remain, joined
 * to one string, so both the selection and its order are checked.
 */
import { filterArrayByConfig, type VersionRule } from './filterVersions';

/**
 * The update times run b, c, a, unlike the list, so a result left in sorted order would show.
 * Version c has no group, which is what brings `defaultValue` into play.
 */
const versions = [
  { name: 'a', updateTime: 3, extData: { docVersionGroup: 'A' } },
  { name: 'b', updateTime: 1, extData: { docVersionGroup: 'B' } },
  { name: 'c', updateTime: 2, extData: {} },
];
const key = 'extData.docVersionGroup';

test.each<[what: string, rules: VersionRule[] | undefined, kept: string]>([
  ['no rules', undefined, 'abc'],
  ['one of a range, without a type', [{ key, range: ['A'] }], 'a'],
  [
    'an equal value, or a missing one that counts as equal',
    [{ type: 'equals', key, value: 'B', defaultValue: 'B' }],
    'bc',
  ],
  ['the two changed last, in the order of the list', [{ type: 'max', key: 'updateTime', count: 2 }], 'ac'],
  ['none of them', [{ type: 'max', key: 'updateTime', count: 0 }], ''],
  [
    'the oldest of a range',
    [
      { key, range: ['A', 'B'] },
      { type: 'min', key: 'updateTime' },
    ],
    'b',
  ],
  ['a kind of rule that only later clients know', [{ type: 'later', key }], 'abc'],
])('%s', (_what, rules, kept) => {
  expect(
    filterArrayByConfig(versions, rules)
      .map(({ name }) => name)
      .join(''),
  ).toBe(kept);
});
