import { applyMiddleware, combineReducers, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { searchBlueprint } from '#/services/api/models';
import { searchQualityData } from '#/services/api/quality';
import { searchEquipmentData } from '#/services/equipmentAcceptance';
import { search as find, searchBimFile } from './actions';
import { search } from './reducer';
import { SearchHistory } from './SearchHistory';
import { getSearchType, SEARCH_TYPE_GLOBAL } from './searchTypes';

jest.mock('#/services/equipmentAcceptance');
jest.mock('#/services/api/models');
jest.mock('#/services/api/quality');
const quality = jest.mocked(searchQualityData);
const equipment = jest.mocked(searchEquipmentData);

beforeEach(() => storage.resetStorageData());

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

test.each([
  [undefined, undefined],
  [{ pageType: 'PAGE_TYPE_QUALITY_MODEL' }, undefined],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_QUALITY_MODEL' }, 'SEARCH_TYPE_BIM_QUALITY_BLUEPRINT'],
  [{ dataType: '模型文件', pageType: 'PAGE_TYPE_QUALITY_MODEL' }, 'SEARCH_TYPE_BIM_QUALITY_MODEL'],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_EQUIPMENT_MODEL' }, 'SEARCH_TYPE_BIM_EQUIPMENT_MODEL'],
  [{ dataType: '图纸文件', pageType: 'PAGE_TYPE_DETAIL' }, ''],
])('%j is remembered as %s', (params, type) => {
  expect(getSearchType(params)).toBe(type);
});

const openStore = () => legacy_createStore(combineReducers({ search }), applyMiddleware<AppDispatch>(thunk));
const bill = (id: number) => ({ id, qcState: 'unrectified', inspectionType: 'inspection' }) as const;
const page = (...ids: number[]) => ({ data: { content: ids.map(bill), totalElements: ids.length } });

test('a later search keeps its own hits, and every search ends once', async () => {
  const store = openStore();
  let answerLate: (reply: ReturnType<typeof page>) => void = () => undefined;
  quality.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve))).mockResolvedValueOnce(page(2));
  equipment.mockResolvedValue(page(3));
  const [firstEnd, secondEnd] = [jest.fn(), jest.fn()];
  const first = store.dispatch(find('梁', firstEnd));
  await store.dispatch(find('柱', secondEnd));
  expect(firstEnd).not.toHaveBeenCalled();
  answerLate(page(1));
  await first;
  expect(store.getState().search).toMatchObject({ qualityList: [{ id: 2 }], totalQuality: 1, keywords: '柱' });
  expect([firstEnd, secondEnd].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  expect(SearchHistory.loadSearchHistory(SEARCH_TYPE_GLOBAL)).toEqual(['柱', '梁']);
});

test('a search that fails shows no earlier hits, and says that it failed', async () => {
  const store = openStore();
  const end = jest.fn();
  quality.mockResolvedValueOnce(page(1)).mockRejectedValueOnce(new Error('拒绝'));
  equipment.mockResolvedValue(page(3));
  await store.dispatch(find('梁'));
  await store.dispatch(find('柱', end));
  expect(store.getState().search).toMatchObject({
    qualityList: [],
    equipmentList: [{ id: 3 }],
    error: new Error('拒绝'),
  });
  expect(end).toHaveBeenCalledTimes(1);
});

test('file names lose the marks of the server', async () => {
  const store = openStore();
  const name = "<span class='highlight-search'>一</span>层平面<span class='highlight-search'>一</span>.dwg";
  jest.mocked(searchBlueprint).mockResolvedValue({ data: [{ name }] });
  await store.dispatch(searchBimFile('601', '一', 'dwg', false, 'trial'));
  expect(store.getState().search.bimFiles).toEqual([{ name: '一层平面一.dwg' }]);
});
