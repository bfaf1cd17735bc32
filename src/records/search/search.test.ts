/*
 * Checks the order, the limit and the separation of the stored search histories, and which history
 * a search uses depending on the page and the kind of file.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { SearchHistory } from './SearchHistory';
import { getSearchType } from './searchTypes';

beforeEach(() => storage.resetStorageData());

/**
 * With 22 words, 词0 to 词21 are saved in turn. The history then runs from 词21 down to 词2, and the
 * two oldest are dropped.
 */
const words = (count: number) => Array.from({ length: count }, (_, index) => `词${index}`);

test.each<[string, string[], string[]]>([
  ['the newest word comes first', ['梁', '柱'], ['柱', '梁']],
  ['a word searched for again moves to the front', ['梁', '柱', '梁'], ['梁', '柱']],
  ['twenty words are kept', words(22), words(22).reverse().slice(0, 20)],
])('%s', (_what, searched, history) => {
  for (const word of searched) SearchHistory.saveHistory(word, 'trial');
  expect(SearchHistory.loadSearchHistory('trial')).toEqual(history);
  expect(SearchHistory.loadSearchHistory('other')).toEqual([]);
});

// Without a file kind or a page the result is undefined, while a page that has no history of its
// own gives an empty text.
test.each([
  [undefined, undefined],
  [{ pageType: 'PAGE_TYPE_QUALITY_MODEL' }, undefined],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_QUALITY_MODEL' }, 'SEARCH_TYPE_BIM_QUALITY_BLUEPRINT'],
  [{ dataType: '模型文件', pageType: 'PAGE_TYPE_QUALITY_MODEL' }, 'SEARCH_TYPE_BIM_QUALITY_MODEL'],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_EQUIPMENT_MODEL' }, 'SEARCH_TYPE_BIM_EQUIPMENT_MODEL'],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_DETAIL' }, ''],
])('a search with %j has the history %s', (params, type) => {
  expect(getSearchType(params)).toBe(type);
});
