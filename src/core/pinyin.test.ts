/*
 * Sorts names by keys from the loaded dictionary; 长沙 (chang) has to come before 重庆 (chong).
 */
import { PinYinUtil } from './pinyin';

test('names are sorted as they are spoken', async () => {
  const table = await PinYinUtil.getPinYinArr();
  const names = ['重庆', '北京', '安徽', 'A区', '长沙'];
  const spoken = names.map((name) => ({ name, key: PinYinUtil.getPinYin(name, table) }));
  spoken.sort((a, b) => (a.key < b.key ? -1 : 1));
  expect(spoken.map(({ name }) => name)).toEqual(['A区', '安徽', '北京', '长沙', '重庆']);
});
