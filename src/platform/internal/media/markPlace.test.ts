/*
 * Checks that `markOnPhoto` converts preview points into photo pixels, including cropped previews
 * and rotated photos.
 */
import { markOnPhoto } from './markPlace';

const photo = { width: 1080, height: 1920 };
/**
 * In points. The wider preview has scale max(540 / 1080, 640 / 1920) = 0.5, so the width becomes
 * 210 / 0.5 = 420 pixels.
 */
const mark = { width: 210, height: 100 };

/** Expected position and size of the mark on the photo, to match what the preview showed. */
const cases = [
  ["a preview of the photo's shape", { width: 360, height: 640 }, { pageX: 8, pageY: 532 }, [24, 1596, 630, 300]],
  [
    "a wider preview, which hides the photo's upper and lower edge",
    { width: 540, height: 640 },
    { pageX: 0, pageY: 0 },
    [0, 320, 420, 200],
  ],
  ['a mark dragged over the edge', { width: 360, height: 640 }, { pageX: -10, pageY: 0 }, [-30, 0, 630, 300]],
  ['a device on its side', { width: 360, height: 640 }, { pageX: 20, pageY: 8, landscape: 3 }, [24, 60, 630, 300]],
] as const;

// The comparison relies on `markOnPhoto` returning its keys in the order x, y, width, height.
test.each(cases)('%s', (_name, box, at, [x, y, width, height]) => {
  const place = markOnPhoto(photo, box, { ...mark, ...at });
  expect(Object.values(place).map(Math.round)).toEqual([x, y, width, height]);
});
