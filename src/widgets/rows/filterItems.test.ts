import { type DateRangeItem, pickRangeEnd } from './filterItems';

test.each([
  { title: 'a start in an empty range', values: [null, null], end: 0, time: 5, result: [5, null] },
  { title: 'a start before the end', values: [null, 9], end: 0, time: 5, result: [5, 9] },
  { title: 'a start after the end stops there', values: [null, 3], end: 0, time: 5, result: [3, 3] },
  { title: 'an end before the start stops there', values: [8, null], end: 1, time: 5, result: [8, 8] },
] as const)('$title', ({ values: [start, finish], end, time, result }) => {
  const item: DateRangeItem = {
    selected: true,
    items: [
      { value: start, showName: '开始时间' },
      { value: finish, showName: '结束时间' },
    ],
  };
  pickRangeEnd(item, end, time);
  expect(item.items.map(({ value }) => value)).toEqual(result);
  expect(item.selected).toBe(false);
});
