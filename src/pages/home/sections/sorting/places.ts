export interface CellSize {
  columns: number;
  width: number;
  height: number;
}

export interface Point {
  x: number;
  y: number;
}

export const pointOf = (place: number, { columns, width, height }: CellSize): Point => ({
  x: (place % columns) * width,
  y: Math.floor(place / columns) * height,
});

export const within = (value: number, end: number): number => Math.min(Math.max(value, 0), end);

/** The place that is nearest to a dragged cell. */
export const placeAt = ({ x, y }: Point, { columns, width, height }: CellSize, count: number): number => {
  const column = within(Math.round(x / width), columns - 1);
  const row = within(Math.round(y / height), count);
  return within(row * columns + column, count - 1);
};

export const moveTo = <Item>(items: readonly Item[], item: Item, place: number): Item[] => {
  const others = items.filter((other) => other !== item);
  return [...others.slice(0, place), item, ...others.slice(place)];
};
