/*
 * Turns a flat list of entries, linked by `parentId`, into the rows of a tree, and narrows it by a
 * search text. A search result is again a flat list in the old order, so it can be passed on to be
 * laid out as rows. The functions keep no state and leave the lists they receive unchanged.
 */
import { type Id, sameId } from '#/core/ids';

export interface CheckEntry {
  id?: Id;
  name?: string;
  parentId?: Id | null;
  /** False for a collapsed group. */
  expand?: boolean;
}

export interface CheckRow {
  key: string;
  entry: CheckEntry;
  isGroup: boolean;
}

const hasId = ({ id }: CheckEntry) => id !== undefined && id !== null;
const hasParent = ({ parentId }: CheckEntry) => parentId !== undefined && parentId !== null;

/** The entries whose names contain the text, together with their groups. */
export function searchEntries(entries: readonly CheckEntry[], keyword: string): readonly CheckEntry[] {
  if (!keyword) return entries;
  const groups = new Set<string>();
  const isFound = (entry: CheckEntry): boolean => {
    if (groups.has(String(entry.id))) return true;
    if (!entry.name?.includes(keyword)) return false;
    if (hasParent(entry)) groups.add(String(entry.parentId));
    return true;
  };
  // Goes from the end, so that a hit can note its group before the group itself is tested. This
  // needs groups to stand before their entries in the list. The second reversal restores the
  // order.
  return [...entries].reverse().filter(isFound).reverse();
}

/** The visible rows: groups, and the entries of those that are open. */
export function rowsOf(entries: readonly CheckEntry[], closed: ReadonlySet<CheckEntry>): CheckRow[] {
  const below = new Map<string, CheckEntry[]>();
  for (const entry of entries) {
    const parent = String(entry.parentId);
    const siblings = below.get(parent);
    if (siblings) siblings.push(entry);
    else below.set(parent, [entry]);
  }
  // Each entry object gets at most one row, so repeated ids cannot make the walk endless. The
  // growing size also keeps the row keys distinct.
  const seen = new Set<CheckEntry>();
  const walk = (list: readonly CheckEntry[]): CheckRow[] =>
    list.flatMap((entry) => {
      if (seen.has(entry)) return [];
      seen.add(entry);
      // Entries without a parent are stored under "undefined" or "null". Without the check of the
      // id, an entry that has none would take them for its children.
      const children = (hasId(entry) && below.get(String(entry.id))) || [];
      const row = { key: `${entry.id}_${seen.size}`, entry, isGroup: children.length > 0 };
      // A closed group keeps its own row and still counts as a group. It is recognised by object
      // identity, so a copy of the entry would count as open.
      return [row, ...(closed.has(entry) ? [] : walk(children))];
    });
  return walk(entries.filter((entry) => !hasParent(entry)));
}

/** Adds an entry to the ticked ones, or removes it. */
export const toggled = <Entry extends { id?: Id }>(ticked: readonly Entry[], entry: Entry): Entry[] => {
  // A shorter list means that the entry was ticked: toggling 2 in [1, 2] gives [1], toggling 3
  // gives [1, 2, 3].
  const others = ticked.filter(({ id }) => !sameId(id, entry.id));
  return others.length < ticked.length ? others : [...ticked, entry];
};
