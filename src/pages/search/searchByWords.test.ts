/*
 * Checks the word search on a list of one page, and then on a list of several pages, where the
 * number of requests matters too.
 */
import { searchByWords } from './searchByWords';

/**
 * `11号楼` contains `1号楼`, so row 3 is among the four matches.
 */
const rows = ['1号楼 张检', '2号楼 李工', '1号楼 李工', '11号楼 LiNa', '1号楼 王监'].map((text, id) => ({ id, text }));
const search = searchByWords(
  async () => ({ content: rows }),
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

test('a search loads only as much of a long list as it needs, up to the end if the match is there', async () => {
  // Pages 0 to 2 hold ids 1 to 6 with one text; page 3, the last, holds 7 and 8 with the other.
  const load = jest.fn(async (_projectId: unknown, { page }: { page: number }) => ({
    content: [1, 2].map((place) => ({ id: page * 2 + place, text: page < 3 ? '护栏' : '露筋' })),
    last: page === 3,
  }));
  const searchAll = searchByWords(load, ({ text }) => [text]);
  const first = await searchAll('2001', '护栏', 0, 1);
  // The total counts the matches found so far, not the six in the whole list.
  expect(first).toMatchObject({ content: [{ id: 1 }], totalElements: 2, last: false });
  expect(load).toHaveBeenCalledTimes(1);
  // Two matches are known, but a third is needed to tell whether more follow, so one more page is
  // loaded.
  expect((await searchAll('2001', '护栏', 1, 1)).content).toEqual([{ id: 2, text: '护栏' }]);
  expect(load).toHaveBeenCalledTimes(2);
  expect((await searchAll('2001', '露筋', 0, 2)).content.map(({ id }) => id)).toEqual([7, 8]);
});
