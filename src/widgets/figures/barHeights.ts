/** How high a bar can be. */
export const ROOM = 80;
const STUB = 12;

/** How high each bar stands: its share of the whole, in whole numbers. */
export function barHeights(values: readonly number[]): number[] {
  const total = values.reduce((sum, value) => sum + Math.trunc(value), 0);
  return values.map((value) => (total ? Math.min(Math.trunc(((ROOM - STUB) * value) / total) + STUB, ROOM) : 0));
}
