/*
 * Checks where the mark starts, where a drag stops and which distances the photo gets. Each table
 * row feeds the result of markAt into getPositionInfo, as the view does.
 */
import { getPositionInfo, markAt, moveWithin, type QuarterTurn } from './placement';

const box = { width: 360, height: 640 };
/**
 * After a quarter turn it covers 100 by 210, so it can go no further than x = 360 - 100 = 260 and
 * y = 640 - 210 = 430.
 */
const mark = { width: 210, height: 100 };

type Case = [string, QuarterTurn, { x: number; y: number }, number[], number | undefined];

/** The upper left corner on the screen, then the distances that the photo needs. */
const cases: Case[] = [
  ['begins at the lower left', 0, { x: 0, y: 0 }, [8, 532, 8, 532], undefined],
  ['begins at the upper left with the left side down', 1, { x: 0, y: 0 }, [8, 8, 252, 8], 3],
  ['begins at the upper right with the right side down', -1, { x: 0, y: 0 }, [252, 8, 252, 422], 4],
  ['goes where it is dragged', 0, { x: 30, y: -200 }, [38, 332, 38, 332], undefined],
  ['stops at the upper right', 0, { x: 999, y: -999 }, [150, 0, 150, 0], undefined],
  ['stops at the lower left', 0, { x: -999, y: 999 }, [0, 540, 0, 540], undefined],
  ['stops at the lower right, turned', 1, { x: 999, y: 999 }, [260, 430, 0, 430], 3],
  ['stops at the lower left, turned the other way', -1, { x: -999, y: 999 }, [0, 430, 0, 0], 4],
];

test.each(cases)('the mark %s', (_name, turn, moved, [x, y, pageX, pageY], landscape) => {
  const at = markAt(mark, box, turn, moved);
  expect(at).toEqual({ x, y });
  expect(getPositionInfo(mark, box, turn, at)).toEqual({ ...mark, pageX, pageY, landscape });
});

test('after a drag past the edge, the mark follows the finger back at once', () => {
  // From x = 8 the mark can move only 142 to reach 150, so 10 back gives 8 + 132 = 140. With the
  // raw 999 it would stay at 150.
  const stopped = moveWithin(mark, box, 0, { x: 999, y: 0 });
  expect(markAt(mark, box, 0, { x: stopped.x - 10, y: stopped.y }).x).toBe(140);
});
