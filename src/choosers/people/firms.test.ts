/*
 * Checks how peopleToShow turns firms into a flat or grouped list, and how inListOrder arranges
 * the chosen people. All cases share four small firms and a current user with the ID 42. The
 * expected values are short strings, so one comparison covers both selection and order.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { choiceOf, inListOrder, sameUnit } from './choice';
import type { Firm, Person, UserListItem } from './chooserParams';
import { peopleToShow } from './firms';
import { peopleOf } from './groups';

/**
 * The unit's deptId is a hundred times its ID, so firm 2 has 200. The member is spread last, so
 * its own `active: false` overrides the default.
 */
const firm = (id: number, subcontractor: string, ...members: Person[]): Firm => ({
  id,
  deptId: id * 100,
  coperationName: `单位${id}`,
  extData: { subcontractor },
  coperationRoles: members.map((member) => ({ active: true, ...member })),
});

// User 41 works for two firms.
const firms = [
  firm(1, 'true', { userId: 31, name: '张检' }, { userId: 32, name: '孙检', active: false }),
  firm(2, 'false', { userId: 41, name: '李工' }, { userId: 42, name: '赵工' }),
  firm(3, 'false', { userId: 41, name: '李工' }),
  firm(4, 'false'),
];

const item = (given: Partial<UserListItem>): UserListItem => ({ onUserSelected: () => undefined, ...given });

beforeAll(() => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('42');
});

/**
 * Writes a person as "41@200", or as the bare ID if there is no deptId, as in the row that
 * peopleToShow adds for the user.
 */
const ids = (people: readonly Person[]) =>
  people.map(({ userId, deptId }) => (deptId ? `${userId}@${deptId}` : userId));

// In the first case 32 is missing as inactive, and 42 appears only as the added row. A chosen 41
// without a unit matches both of their firms, while one with deptId 300 leaves 41@200 on offer.
test.each<[string, Partial<UserListItem>, unknown[]]>([
  ['the user first and only once', {}, ['42', '31@100', '41@200', '41@300']],
  ['only people who pass the filter', { filter: (_one, isUser) => !isUser }, ['31@100', '41@200', '42@200', '41@300']],
  ['nobody who already has the task', { single: true, selectedUsers: [{ userId: '41' }] }, ['31@100', '42@200']],
  [
    'a person who has the task for one firm, for the other firm',
    { single: true, selectedUsers: [{ userId: 41, deptId: '300' }] },
    ['31@100', '41@200', '42@200'],
  ],
])('a list without firms offers %s', (_what, given, offered) => {
  expect(ids(peopleOf(peopleToShow(firms, item(given))))).toEqual(offered);
});

// The plus marks an open group. "First" refers to the position before filtering: ZBDW drops firm
// 1, and firm 2 at index 1 stays closed.
test.each<[string, Partial<UserListItem>, string[]]>([
  ['the first firm expanded', {}, ['1+', '2', '3', '4']],
  [
    'the first firm and those of the chosen people expanded',
    { selectedUsers: [{ userId: 41, deptId: 300 }] },
    ['1+', '2', '3+', '4'],
  ],
  ['no firm expanded if the first one is filtered out', { config: { filterType: 'ZBDW' } }, ['2', '3', '4']],
  ['the only firm expanded', { config: { filterType: 'FBDW' } }, ['1+']],
])('the list opens with %s', (_what, given, open) => {
  const { groups } = peopleToShow(firms, item({ section: true, ...given }));
  expect(groups.map((group) => group.key + (group.open ? '+' : ''))).toEqual(open);
});

// 41 names no unit and takes the first match, 41@200, so 41@300 is not added as well. 31@7 doesn't
// match 31@100 and stays behind 99, in the order of choosing.
test('the answer has the order of the list, followed by the people who are not in it', () => {
  const listed = peopleOf(peopleToShow(firms, item({ section: true })));
  const chosen = choiceOf(
    [{ userId: 99, name: '外部' }, { userId: '42' }, { userId: 41 }, { userId: 31, deptId: 7 }],
    sameUnit,
  );
  const answer = inListOrder(chosen, listed);
  expect(ids(answer)).toEqual(['41@200', '42@200', 99, '31@7']);
  // The choice held only the ID 42, so the names prove that the list's record was returned.
  expect(answer[1]).toMatchObject({ userName: '赵工', coperationName: '单位2' });
});
