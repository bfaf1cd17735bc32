/*
 * Checks the calculations behind sorting and paging without drawing anything. Items are single
 * letters, so that an order can be written as a string.
 */
import '#/platform/testing/browserStorage';
import { tileLayout } from '#/shell/menu/tiles/tileLayout';
import { pagesOf } from './grids/appPages';
import { inOrder } from './sorting/DragSortableListView';
import { moveTo, placeAt } from './sorting/places';

const list = (ids: string) => [...ids].map((id) => ({ id }));
const ids = (items: { id: string }[]) => items.map(({ id }) => id).join('');

// In the last case `d` has no place and counts as 0, the same as `c`. The sort is stable, so `c`
// stays before `d`, as in the menu.
test.each([
  ['nothing sorted yet', {}, 'abcd'],
  ['all sorted', { c: 0, a: 1, d: 2, b: 3 }, 'cadb'],
  ['an app that came later stands first', { c: 0, a: 1, b: 2 }, 'cdab'],
])('%s', (_what, order, expected) => {
  expect(ids(inOrder(list('abcd'), order))).toBe(expected);
});

/**
 * The points are positions of the dragged cell's upper left corner. (90, 40) is nearest to column
 * 1 in row 1, which is place 1 * 3 + 1 = 4, the last of five.
 */
const cell = { columns: 3, width: 100, height: 50 };
test.each([
  ['where it was', { x: 0, y: 0 }, 'abcde'],
  ['one to the right', { x: 60, y: 10 }, 'bacde'],
  ['into the next row', { x: 90, y: 40 }, 'bcdea'],
  ['far beside the grid', { x: 900, y: -70 }, 'bcade'],
  ['below the last app', { x: 0, y: 400 }, 'bcdea'],
])('the first of five apps dragged %s', (_where, point, expected) => {
  const order = [...'abcde'];
  expect(moveTo(order, 'a', placeAt(point, cell, 5)).join('')).toBe(expected);
});

// 320 and 321 pin the exact width at which a fourth column appears.
test.each([
  [320, 3],
  [321, 4],
  [768, 5],
  [1280, 9],
])('a window of width %i has %i apps in a row, and all of them fit', (width, columns) => {
  const layout = tileLayout(width);
  expect(layout.columns).toBe(columns);
  expect(layout.tileWidth * columns).toBeLessThanOrEqual(layout.rowWidth);
  expect(layout.tileWidth).toBeLessThanOrEqual(130);
});

// Four columns make pages of eight: eight items must not leave an empty second page, and the ninth
// starts one.
test('a page contains two rows', () => {
  expect(pagesOf(list('abcdefgh'), 4).map(ids)).toEqual(['abcdefgh']);
  expect(pagesOf(list('abcdefghi'), 4).map(ids)).toEqual(['abcdefgh', 'i']);
});
