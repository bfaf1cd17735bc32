/** Maximum height of a bar. */
export const ROOM = 80;
const STUB = 12;

/** The height of each bar, by its share of the total. */
export function barHeights(values: readonly number[]): number[] {
  const total = values.reduce((sum, value) => sum + Math.trunc(value), 0);
  return values.map((value) => (total ? Math.min(Math.trunc(((ROOM - STUB) * value) / total) + STUB, ROOM) : 0));
}
