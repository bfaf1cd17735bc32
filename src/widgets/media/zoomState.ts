import type { Size } from './containedSize';

/** How a page is shown: enlarged by `scale` from its centre and moved by `x` and `y`. */
export interface Zoom {
  scale: number;
  x: number;
  y: number;
}

export interface Point {
  x: number;
  y: number;
}

export const whole: Zoom = { scale: 1, x: 0, y: 0 };
const LARGEST = 8;

const between = (value: number, limit: number) => Math.min(limit, Math.max(-limit, value));

/** Limits the movement, so that the page always fills its area. */
const inside = ({ scale, x, y }: Zoom, { width, height }: Size): Zoom => ({
  scale,
  x: between(x, ((scale - 1) * width) / 2),
  y: between(y, ((scale - 1) * height) / 2),
});

export const move = (zoom: Zoom, by: Point, place: Size): Zoom =>
  inside({ ...zoom, x: zoom.x + by.x, y: zoom.y + by.y }, place);

/** Enlarges by `factor`. The point `at`, relative to the centre, keeps its position. */
export const enlarge = (zoom: Zoom, factor: number, at: Point, place: Size): Zoom => {
  const scale = Math.min(LARGEST, Math.max(1, zoom.scale * factor));
  const by = scale / zoom.scale;
  return inside({ scale, x: at.x - (at.x - zoom.x) * by, y: at.y - (at.y - zoom.y) * by }, place);
};
