/*
 * Checks that a clip limited by `inside` becomes a part in whole pixels that stays within the
 * picture.
 */
import { inside, partOf } from './clip';

const picture = { width: 4000, height: 3000 };
/**
 * The width decides the scale, as 320 / 4000 = 0.08 exceeds 180 / 3000 = 0.06. At zoom 1 the part
 * is thus 180 / 0.08 = 2250 high, and a centred one starts at 1500 - 1125 = 375.
 */
const frame = { width: 320, height: 180 };

test.each([
  ['the whole width at first', { x: 2000, y: 1500, zoom: 1 }, { x: 0, y: 375, width: 4000, height: 2250 }],
  ['no gap beyond an edge', { x: -900, y: 9000, zoom: 1 }, { x: 0, y: 750, width: 4000, height: 2250 }],
  ['half the width at zoom 2', { x: 0, y: 0, zoom: 2 }, { x: 0, y: 0, width: 2000, height: 1125 }],
  [
    'the whole width if the zoom is too small',
    { x: 2000, y: 1500, zoom: 0.2 },
    { x: 0, y: 375, width: 4000, height: 2250 },
  ],
])('a frame shows %s', (_what, clip, part) => {
  expect(partOf(picture, frame, inside(picture, frame, clip))).toEqual(part);
});

test('the clipped part lies within its picture, whatever the width of the window', () => {
  const window = { width: 411.42857142857144, height: 231.42857142857144 };
  const part = partOf(picture, window, inside(picture, window, { x: 2000, y: 1500, zoom: 1 }));
  expect(part).toEqual({ x: 0, y: 375, width: 4000, height: 2250 });
});
