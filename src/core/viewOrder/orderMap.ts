import type { Id } from '../ids';

/** Item ids with their places, 0 first. */
export type OrderMap = Readonly<Record<string, number>>;
export interface OrderedItem {
  id?: Id;
}

export function orderOf(items: readonly OrderedItem[]): OrderMap {
  const places: Record<string, number> = {};
  items.forEach(({ id }, place) => {
    if (id) places[id] = place;
    else console.warn('No id for item');
  });
  return places;
}

const idsInOrder = (order: OrderMap): string[] => Object.keys(order).sort((a, b) => (order[a] ?? 0) - (order[b] ?? 0));

/** Puts an item at a place, by default at the end, and counts all places anew. */
export function withItem(order: OrderMap, id: Id, place?: number): OrderMap {
  const ids = idsInOrder(order).filter((other) => other !== String(id));
  ids.splice(place ?? ids.length, 0, String(id));
  return orderOf(ids.map((other) => ({ id: other })));
}

/** Items in their new order. Those that do not show at present keep their places among them. */
export function withItems(order: OrderMap, items: readonly OrderedItem[]): OrderMap {
  const shown = new Set(items.map(({ id }) => String(id)));
  const next = [...items];
  const places = idsInOrder(order).map((id) => (shown.has(id) ? next.shift() : undefined) ?? { id });
  return orderOf([...places, ...next]);
}

/** The other items keep their places. */
export function withoutItem(order: OrderMap, id: Id): OrderMap {
  const { [String(id)]: _removed, ...others } = order;
  return others;
}
