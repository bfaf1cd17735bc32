import type { MarkPlace, Size } from '#/platform/media/picture';

/** Clockwise quarter turns that keep content upright on a device that is held sideways. */
export type QuarterTurn = -1 | 0 | 1;

export interface Point {
  x: number;
  y: number;
}

const MARGIN = 8;

/** The size of a mark as it is shown after the turn. */
export const shownSize = ({ width, height }: Size, turn: QuarterTurn): Size =>
  turn ? { width: height, height: width } : { width, height };

/** The lower left corner if the device is upright, else the upper left or upper right corner of the screen. */
const startOf = (mark: Size, box: Size, turn: QuarterTurn): Point => {
  const { width, height } = shownSize(mark, turn);
  return {
    x: turn === -1 ? box.width - width - MARGIN : MARGIN,
    y: turn === 0 ? box.height - height - MARGIN : MARGIN,
  };
};

const within = (value: number, room: number) => Math.max(0, Math.min(value, room));

/** The upper left corner of the mark after the user has dragged it. The mark stays inside the box. */
export const markAt = (mark: Size, box: Size, turn: QuarterTurn, moved: Point): Point => {
  const { width, height } = shownSize(mark, turn);
  const start = startOf(mark, box, turn);
  return { x: within(start.x + moved.x, box.width - width), y: within(start.y + moved.y, box.height - height) };
};

/** The distance that the mark has really moved. It stops at the edges, and follows the finger back at once. */
export const moveWithin = (mark: Size, box: Size, turn: QuarterTurn, moved: Point): Point => {
  const start = startOf(mark, box, turn);
  const { x, y } = markAt(mark, box, turn, moved);
  return { x: x - start.x, y: y - start.y };
};

/**
 * The mark's place on the photo, which is turned upright with it. The distances are from the edges that become left and
 * top.
 */
export const getPositionInfo = (mark: Size, box: Size, turn: QuarterTurn, { x, y }: Point): MarkPlace => {
  const { width, height } = shownSize(mark, turn);
  if (turn === 1) return { ...mark, pageX: box.width - width - x, pageY: y, landscape: 3 };
  if (turn === -1) return { ...mark, pageX: x, pageY: box.height - height - y, landscape: 4 };
  return { ...mark, pageX: x, pageY: y };
};
