/*
 * Compares the groups by position, as `Object.values` returns photos, videos and papers in the
 * order `sortFiles` creates them. A null list gives empty groups.
 */
import { sortFiles } from './sortFiles';

test('files are sorted by their extension, in the name or apart from it, in any letter case', () => {
  const files = [
    { name: '现场.JPG' },
    { name: '顶板', extension: 'mp4' },
    { name: '轴网.dwg' },
    { name: '方案.pdf' },
    { name: '梁底', extension: 'png' },
    { name: '签收单' },
  ];
  const names = Object.values(sortFiles(files)).map((kind) => kind.map(({ name }) => name));
  expect(names).toEqual([['现场.JPG', '梁底'], ['顶板'], ['轴网.dwg', '方案.pdf', '签收单']]);
  expect(sortFiles(null).photos).toEqual([]);
});
