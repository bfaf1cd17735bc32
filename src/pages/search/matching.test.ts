/*
 * Checks that `matching` filters by words and cuts the matches into pages of two.
 */
import { matching } from './matching';

/**
 * Row 3 also matches `1号楼`, because that text is contained in `11号楼`; hence four matches.
 */
const rows = ['1号楼 张检', '2号楼 李工', '1号楼 李工', '11号楼 LiNa', '1号楼 王监'].map((text, id) => ({ id, text }));
const search = matching(
  async () => rows,
  ({ text }) => text.split(' '),
);

test.each([
  ['1号楼', 0, [0, 2], 4, false],
  ['1号楼', 1, [3, 4], 4, true],
  ['李工 1号楼', 0, [2], 1, true],
  [' lina ', 0, [3], 1, true],
  ['三', 0, [], 0, true],
])('"%s", page %s', async (words, page, ids, totalElements, last) => {
  const found = await search('2001', words, page, 2);
  expect({ ...found, content: found.content.map(({ id }) => id) }).toEqual({ content: ids, totalElements, last });
});
