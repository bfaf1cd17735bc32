/*
 * Checks which organisations a drawer lists for a module's settings, and which name it shows for
 * each. One small tree of records serves all filter cases, so it must stay unchanged between them.
 * The import without names comes first, so that its effects precede the loading of the modules
 * under test.
 */
import '#/platform/testing/browserStorage';
import type { Organisation } from '#/core/records';
import type { PortalSettings } from '#/shell/portals';
import { organisationName, organisationsFor } from './organisations';

const office = '{"BusinessCategoryCode":"ERP_Project","stage":"b"}';
/**
 * Ids are numbers in some records and strings in others: the site's `parentId` is 2, but its
 * company's id is '2'. They match only when compared as strings.
 */
const list: Organisation[] = [
  { id: 1, type: 'GROUP', name: 'group' },
  { id: '2', parentId: '1', type: 'COMPANY', name: 'with site' },
  { id: 3, parentId: 1, type: 'COMPANY', name: 'office only' },
  { id: 4, parentId: 1, type: 'COMPANY', name: 'marked', hasSubData: 1 },
  { id: 5, parentId: 2, type: 'PROJECT', name: 'site', extData: '{"stage":"a"}' },
  { id: 6, parentId: 3, type: 'PROJECT', name: 'office', extData: office },
  { id: 7, parentId: 3, type: 'PROJECT', name: 'plain' },
];

// 'plain' has no `extData`, so it passes every filter but doesn't keep the company above it. That
// is why 'office only' is missing from the first case.
test.each<[string, PortalSettings, string]>([
  ['projects for sites, and the levels above them', {}, 'group, with site, marked, site, plain'],
  ['only what matches', { filterReg: 'ERP', isInclude: true }, 'group, office only, marked, office, plain'],
  ['everything', { filterReg: '' }, 'marked, site, office, plain'],
  ['everything, when the pattern is none', { filterReg: '(' }, 'marked, site, office, plain'],
])('%s', (_case, settings, expected) => {
  const before = JSON.stringify(list);
  expect(
    organisationsFor(list, settings)
      .map(({ name }) => name)
      .join(', '),
  ).toBe(expected);
  // The records must not change, because other drawers use them with other settings.
  expect(JSON.stringify(list)).toBe(before);
});

test('the search ends even if two levels name each other as their parents', () => {
  const circle = [
    { id: 1, parentId: 2, type: 'COMPANY', name: 'a' },
    { id: 2, parentId: 1, type: 'COMPANY', name: 'b' },
    { id: 3, parentId: 1, type: 'PROJECT', name: 'c', extData: '{}' },
  ];
  // From project 3 the search marks 1, then 2, and stops when it meets 1 again.
  expect(organisationsFor(circle, {})).toHaveLength(3);
});

// An empty value counts as missing, so the next key is tried. Text that parses to null gives the
// plain name, as does text that can't be parsed.
test.each([
  ['{"code":"","short":"S1"}', ['code', 'short'], 'S1'],
  ['{"code":"C1","short":"S1"}', ['code', 'short'], 'C1'],
  ['{"code":"C1"}', [], 'name'],
  ['not json', ['code'], 'name'],
  ['null', ['code'], 'name'],
  [undefined, ['code'], 'name'],
])('the name of %s with the keys %j is %s', (extData, keys, expected) => {
  expect(organisationName({ extData, name: 'name' }, keys)).toBe(expected);
});
