/**
 * The position of each entry, followed by the total height. Entries that were never rendered count with the estimate
 * `guess`.
 */
export function offsetsOf(keys: readonly { key: string }[], heights: ReadonlyMap<string, number>, guess: number) {
  const offsets = new Float64Array(keys.length + 1);
  keys.forEach(({ key }, index) => {
    offsets[index + 1] = (offsets[index] ?? 0) + (heights.get(key) ?? guess);
  });
  return offsets;
}

/** The entry at a position. Returns the first or last one for positions outside. */
export function indexAt(offsets: Float64Array, place: number): number {
  let low = 0;
  let high = Math.max(0, offsets.length - 2);
  while (low < high) {
    const middle = (low + high + 1) >> 1;
    if ((offsets[middle] ?? 0) <= place) low = middle;
    else high = middle - 1;
  }
  return low;
}
