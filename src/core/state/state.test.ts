import { combineReducers, legacy_createStore as createStore, type UnknownAction } from 'redux';
import {
  combine,
  composeResetReducer,
  dispatchModuleReset,
  dispatchReset,
  initData,
  type ModuleDataState,
  makeActionCreator,
  moduleDataReducer,
  updateModuleData,
  updateModuleDataError,
  updateModuleDataLoading,
} from '.';

const count = (state = 0, { type }: UnknownAction) => (type === 'ADD' ? state + 1 : state);

test.each([
  ['one slice of a group', dispatchReset('quality'), { statistics: { quality: 0, safety: 1 }, design: 1, other: 1 }],
  ['a whole group', dispatchModuleReset('statistics'), { statistics: { quality: 0, safety: 0 }, design: 1, other: 1 }],
  ['a feature', dispatchModuleReset('DESIGN'), { statistics: { quality: 1, safety: 1 }, design: 0, other: 1 }],
])('a reset clears %s and nothing else', (_what, reset, expected) => {
  const store = createStore(
    combineReducers({
      statistics: combine({ quality: count, safety: count }, 'statistics'),
      ...composeResetReducer({ design: count }, 'DESIGN'),
      other: count,
    }),
  );
  store.dispatch({ type: 'ADD' });
  store.dispatch(reset);
  expect(store.getState()).toEqual(expected);
});

test('an action creator assigns its arguments to the fields in order', () => {
  expect(makeActionCreator('SET', 'id', 'name')(1, '一层')).toEqual({ type: 'SET', id: 1, name: '一层' });
});

describe('module data', () => {
  const page = { page: 1, size: 10, hasMore: true, updateIndex: 0 };
  const noPage = { page: 0, size: 10, hasMore: false, updateIndex: 0 };
  const other = moduleDataReducer(undefined, updateModuleData('other', [9], page));
  const before = moduleDataReducer(other, updateModuleData('list', [1], page));

  test.each<[string, UnknownAction, unknown[]]>([
    ['new data ends the loading', updateModuleData('list', [2]), [[2], null, false, noPage]],
    ['loading keeps the old rows', updateModuleDataLoading('list'), [[1], null, true, page]],
    ['a failure keeps the old rows', updateModuleDataError('list', 'failed'), [[1], 'failed', false, page]],
    ['a reset clears them', initData('list'), [undefined, null, false, noPage]],
    ['an action without a key changes nothing', { type: 'MODULE_DATA_ERROR', error: 'x' }, [[1], null, false, page]],
  ])('%s', (_what, action, expected) => {
    const of = (state: ModuleDataState, key: string) => [
      state.data[key],
      state.error[key],
      state.isLoading[key],
      state.pageInfo[key],
    ];
    const after = moduleDataReducer(before, action);
    expect(of(after, 'list')).toEqual(expected);
    expect(of(after, 'other')).toEqual(of(before, 'other'));
  });

  test('a reset without a key clears all modules', () => {
    expect(moduleDataReducer(before, initData())).toEqual({ data: {}, error: {}, isLoading: {}, pageInfo: {} });
  });
});
