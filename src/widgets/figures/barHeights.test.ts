import { barHeights } from './barHeights';

test.each([
  ['their shares in whole numbers', [12.5, 6, 1.25], [56, 33, 16]],
  ['a minimum height for 0', [3, 0, 1], [63, 12, 29]],
  ['none where there is nothing whole to share', [0.5, 0.3, 0.2], [0, 0, 0]],
  ['at most the height of the chart', [0.9, 0.9, 1.9], [73, 73, 80]],
])('bars show %s', (_case, values, heights) => {
  expect(barHeights(values)).toEqual(heights);
});
