/*
 * Compares the computed heights with fixed ones, completed before total, the order in which
 * levelsOf returns them. For the tower, a floor is 32 / 40 * 2.25 = 1.8 high, so 20 floors reach
 * 36 + 39.5 = 75.5.
 */
import { levelsOf } from './levels';

test.each([
  { what: 'a low building', total: 6, completed: 3, maxFloor: 6, levels: [45.5, 52.5] },
  { what: 'the highest that fits', total: 32, completed: 32, maxFloor: 32, levels: [111.5, 111.5] },
  { what: 'a tower', total: 40, completed: 20, maxFloor: 40, levels: [75.5, 111.5] },
  { what: 'a lower one beside a tower', total: 35, completed: 10, maxFloor: 40, levels: [54.5, 94.5] },
  { what: 'a low one beside a tower', total: 30, completed: 30, maxFloor: 40, levels: [106.5, 106.5] },
])('the picture of $what has the right levels', ({ levels, maxFloor, ...building }) => {
  expect(Object.values(levelsOf(building, maxFloor))).toEqual(levels);
});
