/*
 * Checks which entries the browser shows for a search text, an open folder and a chosen building.
 * All cases share one small tree, and the names found are compared in order.
 */
import '#/platform/testing/browserStorage';
import type { BimFile } from '#/services/bimFiles';
import { listEntries } from './listEntries';

/**
 * The name repeats the id, so the expected lists can be read against the tree.
 */
const file = (fileId: string, parentId: string, more: Partial<BimFile> = {}): BimFile => ({
  fileId,
  parentId,
  name: fileId,
  createTimeShow: '',
  ...more,
});
const folder = { folder: true };
/**
 * Building 12 lies two folders deep, in 地下 inside 结构. Building 11 occurs once as a number and once
 * as a string.
 */
const files = [
  file('结构', 'root', folder),
  file('地下', '结构', folder),
  file('机电', 'root', folder),
  file('总图', 'root'),
  file('1号楼', '结构', { buildingId: 11 }),
  file('地下室', '地下', { buildingId: 12 }),
  file('管线1', '机电', { buildingId: '11' }),
  // Some files have no name.
  file('9', '机电', { name: undefined }),
];
/**
 * Without an id the only item is unselected, so no filter applies.
 */
const filterInfo = (buildingId?: number) => ({
  groups: [{ name: '单体', items: [{ value: { id: buildingId }, selected: !!buildingId }] }],
});

test.each<[what: string, words: string, folderId?: string, buildingId?: number, shown?: string[]]>([
  ['the top', '', undefined, undefined, ['结构', '机电', '总图']],
  ['a folder', '', '结构', undefined, ['地下', '1号楼']],
  ['folders that contain files of a building at any depth', '', undefined, 12, ['结构']],
  ['the matches of a search in all folders', '1', undefined, undefined, ['1号楼', '管线1']],
  ['the matches of a search below a folder', '地下', '结构', undefined, ['地下', '地下室']],
])('shows %s', (_what, words, folderId, buildingId, shown) => {
  const found = listEntries({ files, filterInfo: filterInfo(buildingId), words, folderId });
  expect(found.map(({ name }) => name)).toEqual(shown);
});
