/*
 * Checks how choices become filter values, first directly on `convertFilterData` and then through
 * panes opened as overlays. The pane tests tap texts on the screen and convert the info that the
 * callback receives, so they cover copying, exclusion and finishing together.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { act } from 'react';
import { currentOverlays, dismissOverlay } from '../overlay/stack';
import { renderOverlays } from '../overlay/testHelpers';
import { type FilterInfo, type FilterItem, FilterPaneView } from './FilterPaneView';

const { convertFilterData, showFilterRight, showFilter } = FilterPaneView;

const chosen = (value: unknown, more: FilterItem = {}): FilterItem => ({ name: 'x', value, selected: true, ...more });
/**
 * Leaves `selected` unset, because the conversion judges a range by its dates alone.
 */
const range = (start: number | null, end: number | null, more: FilterItem = {}): FilterItem => ({
  ...more,
  items: [
    { value: start, showName: '开始' },
    { value: end, showName: '结束' },
  ],
});

// An open end is dropped when each end has its own key, so 5 and null give only `from`. Under one
// shared key the null stays, as in [null, 7], because the position tells start from end.
test.each<[string, FilterInfo['groups'], object]>([
  ['nothing chosen', [{ key: 'state', items: [{ value: 1 }] }], {}],
  ['a second code', [{ key: 'state', items: [chosen('a'), chosen('b', { value2: 'c' })] }], { state: ['a', 'b', 'c'] }],
  [
    'groups with one key',
    [
      { key: 'id', items: [chosen(1)] },
      { key: 'id', items: [chosen(2)] },
    ],
    { id: [1, 2] },
  ],
  [
    'several keys',
    [{ keys: ['floor', 'building'], items: [chosen({ floor: 3, building: 9 })] }],
    { floor: [3], building: [9] },
  ],
  ['a range under two keys', [{ keys: ['from', 'to'], items: [range(5, null)] }], { from: 5 }],
  [
    'a range that names its keys',
    [{ key: 'time', items: [range(5, 7, { keys: ['from', 'to'] }), { value: 3 }] }],
    { from: 5, to: 7 },
  ],
  ['a range under one key', [{ key: 'time', items: [range(null, 7)] }], { time: [null, 7] }],
  ['an empty range', [{ key: 'time', items: [range(null, null)] }], {}],
])('values of %s', (_name, groups, values) => {
  expect(convertFilterData({ groups })).toEqual(values);
});

/**
 * Builds new objects on each call, so the result can also serve as the untouched reference at the
 * end of the test.
 */
const pane = (): FilterInfo => ({
  groups: [
    {
      name: '时间',
      key: 'days',
      items: [3, 7].map((value) => ({
        name: `近${value}天`,
        value,
        selected: value === 3,
        single: true,
        groupId: 'time',
      })),
    },
    { name: '状态', key: 'state', items: [{ name: '待整改', value: 'open' }] },
  ],
});
/**
 * `getByText` throws unless exactly one element matches, so a press also proves that the text is
 * on the screen once.
 */
const press = (text: string) => fireEvent.press(screen.getByText(text));
beforeEach(() => {
  renderOverlays();
});

test('the pane edits a copy, and returns it only on "确定"', () => {
  const info = pane();
  const results: unknown[] = [];
  const open = () =>
    act(() => {
      showFilterRight(info, (result, action) => results.push([action, result && convertFilterData(result)]));
    });
  open();
  // Both day choices are `single` and share a `groupId`, so this tap also deselects the 3 days.
  press('近7天');
  press('待整改');
  // Leaves the first pane with two unsaved taps. Had they reached `info`, the same tap in the next
  // pane would deselect the 7 days, and the state would appear in its result.
  act(() => dismissOverlay(currentOverlays()[0]?.key ?? ''));
  open();
  press('近7天');
  press('确定');
  open();
  press('重置');
  expect(results).toEqual([
    [undefined, undefined],
    ['finished', { days: [7] }],
    ['reset', {}],
  ]);
  expect(info).toEqual(pane());
});

test('a date range from the server, which sends no empty values, filters nothing before a date is chosen', () => {
  const items = [{ showName: '开始时间' }, { showName: '结束时间' }] as FilterItem['items'];
  const finished = jest.fn();
  act(() => {
    showFilterRight({ groups: [{ keys: ['from', 'to'], items: [{ items }] }] }, finished);
  });
  expect(screen.getByText('开始时间')).toBeOnTheScreen();
  press('确定');
  // `toStrictEqual` also rejects keys that hold undefined, which `toEqual` would let pass.
  expect(convertFilterData(finished.mock.calls[0][0])).toStrictEqual({});
});

test('a caller can handle the choice itself and finish after the first one', () => {
  const finished = jest.fn();
  act(() => {
    // Returns undefined, not null, so the pane does not toggle the item. A toggle would deselect
    // what this handler has just selected.
    showFilter(pane(), finished, (info, item, _group, view) => {
      FilterPaneView.resetFilterData(info);
      item.selected = true;
      view.onFinish(info, 'finished');
    });
  });
  press('待整改');
  expect(finished).toHaveBeenCalledTimes(1);
  expect(convertFilterData(finished.mock.calls[0][0])).toEqual({ state: ['open'] });
  expect(currentOverlays()).toHaveLength(0);
});
