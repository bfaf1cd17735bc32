import type { Id } from '../ids';

/** Positions by item id, starting at 0. */
export type OrderMap = Readonly<Record<string, number>>;
export interface OrderedItem {
  id?: Id;
}

function orderOf(items: readonly OrderedItem[]): OrderMap {
  const places: Record<string, number> = {};
  items.forEach(({ id }, place) => {
    if (id) places[id] = place;
    else console.warn('No id for item');
  });
  return places;
}

const idsInOrder = (order: OrderMap): string[] => Object.keys(order).sort((a, b) => (order[a] ?? 0) - (order[b] ?? 0));

/** Inserts an item at a position, by default at the end, and renumbers all positions. */
export function withItem(order: OrderMap, id: Id, place?: number): OrderMap {
  const ids = idsInOrder(order).filter((other) => other !== String(id));
  ids.splice(place ?? ids.length, 0, String(id));
  return orderOf(ids.map((other) => ({ id: other })));
}

/** Applies a new order of items. Items that are hidden at the moment keep their positions. */
export function withItems(order: OrderMap, items: readonly OrderedItem[]): OrderMap {
  const shown = new Set(items.map(({ id }) => String(id)));
  const next = [...items];
  const places = idsInOrder(order).map((id) => (shown.has(id) ? next.shift() : undefined) ?? { id });
  return orderOf([...places, ...next]);
}

/** The other items keep their positions. */
export function withoutItem(order: OrderMap, id: Id): OrderMap {
  const { [String(id)]: _removed, ...others } = order;
  return others;
}
