/*
 * Searches a small list by written name, phone number and pronunciation, with each row giving the
 * typed words and the people expected.
 */
import { findPeople, indexPeople, withSpokenNames } from './peopleSearch';

const people = [
  { name: '李工', phone: '13800000041' },
  { name: '曾国强', phone: '13900001234' },
  { name: '张检', phone: '13800000031' },
  { name: '欧阳娜', phone: '' },
  { name: 'Anna Li', phone: '+44 20.7946' },
  { userName: '王监' },
];

// Spoken keys match only from the start of a syllable, so "ang" does not find 张 (zhang). "-" is
// empty once packed, so the search falls back to the sign itself; an empty text would match
// everybody with a spoken key.
test.each([
  ['a part of the name', '国强', ['曾国强']],
  ['a part of the phone number', '0031', ['张检']],
  ['a number pasted in groups', '138 0000 0041', ['李工']],
  ['the spoken name', 'ligong', ['李工']],
  ['the spoken name in syllables and capitals', 'Li Gong', ['李工']],
  ['the reading that a character has as a surname', 'zeng', ['曾国强']],
  ['first letters', 'oyn', ['欧阳娜']],
  ['first letters of the last syllables', 'gq', ['曾国强']],
  ['the name as bills spell it', 'wangj', ['王监']],
  ['letters within a syllable', 'ang', []],
  ['a name in Latin letters', 'anna l', ['Anna Li']],
  ['signs as they are written', '.', ['Anna Li']],
  ['a sign that nobody has', '-', []],
  ['blanks around the words', ' 李工 ', ['李工']],
])('finds people by %s', async (_what, words, found) => {
  const index = await withSpokenNames(indexPeople(people));
  expect(findPeople(index, words).map(({ name, userName }) => name ?? userName)).toEqual(found);
});
