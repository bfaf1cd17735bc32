/*
 * Sorts mixed names by lower-case keys. With capitals kept, C栋 would come before b栋.
 */
import { toPinYin } from './pinyinTable';

test('sorts names by their pronunciation, regardless of script and case', () => {
  const names = ['重庆', 'b栋', '北京', '安徽', 'A区', '长沙', 'C栋'];
  const spoken = names.map((name) => ({ name, key: toPinYin(name) }));
  spoken.sort((a, b) => (a.key < b.key ? -1 : 1));
  expect(spoken.map(({ name }) => name)).toEqual(['A区', '安徽', 'b栋', '北京', 'C栋', '长沙', '重庆']);
});
