/*
 * Checks the zoom arithmetic on an area of 400 by 800: enlarging off centre, stopping a drag at
 * the edge, and keeping the scale at 1 or more.
 */
import { enlarge, move, whole } from './zoomState';

const place = { width: 400, height: 800 };

test('a picture is enlarged around the finger, and its edges never move into view', () => {
  const grown = enlarge(whole, 2, { x: 100, y: -50 }, place);
  expect(grown).toEqual({ scale: 2, x: -100, y: 50 });
  expect(move(grown, { x: 900, y: 0 }, place)).toEqual({ scale: 2, x: 200, y: 50 });
  expect(enlarge(grown, 0.1, { x: 7, y: 7 }, place).scale).toBe(1);
});
