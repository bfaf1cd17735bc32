/*
 * Flattens nested trees into the rows that a list can show. Both functions walk the tree from the
 * top and go below a node only if it is open, so closed folders cost no rows for their content.
 * They only read the builder's state, and the rows carry the objects that a tap hands back to it.
 */
import { t } from '#/core/i18n';
import type { CheckNode } from '../treeData';
import { type Shown, shownOf } from '../treeFilter';
import type { TreeState } from './TreeBuilder';
import type { CheckRoot, ClickEntry } from './tabs';

interface Row {
  /**
   * Path of indexes in the tree, which stays the same when other folders open or close. The scroll
   * position is stored by it.
   */
  key: string;
  name: string;
  depth: number;
  /** Key of a folder that can be opened. Leaves have none. */
  folder?: object;
  isOpen: boolean;
}

export interface CheckRow extends Row {
  /** The nodes that its tick hides or shows. */
  nodes: readonly CheckNode[];
  shown: Shown;
  /** False for families and types: the model cannot filter by them, so they follow their category. */
  canCheck: boolean;
  areFiles: boolean;
}

export interface ClickRow extends Row {
  entry: ClickEntry;
  isMarked: boolean;
}

const followers = ['family', 'familyType'];

/** The visible rows of a tree: those whose parent folders are all open. */
export const checkRows = (roots: readonly CheckRoot[], { data, hidden, open }: TreeState): CheckRow[] => {
  const below = (nodes: readonly CheckNode[], depth: number, path: string, areFiles: boolean): CheckRow[] =>
    nodes.flatMap((node, index) => {
      const { name, type = '', items = [] } = node;
      // The third child of the first floor gets "treeFloorList/0/2".
      const key = `${path}/${index}`;
      // Folders are remembered by object, so a copy of a node would appear closed.
      const isOpen = open.has(node);
      const row: CheckRow = {
        key,
        name,
        depth,
        folder: items.length ? node : undefined,
        isOpen,
        nodes: [node],
        shown: shownOf([node], hidden),
        canCheck: !followers.includes(type),
        areFiles,
      };
      return isOpen ? [row, ...below(items, depth + 1, key, areFiles)] : [row];
    });

  return roots.flatMap((root): CheckRow[] => {
    const { title, list: key, isShown } = root;
    const nodes = data[key] ?? [];
    // Leaves out trees that are empty or not loaded, and those whose condition does not hold.
    if (!nodes.length || (isShown && !isShown(data, hidden))) return [];
    // Files need another filter call than parts, so their rows carry a flag that setHidden
    // receives.
    if (!title) return below(nodes, 0, key, key === 'fileList');
    const isOpen = open.has(root);
    const shown = shownOf(nodes, hidden);
    // The root itself is the folder key, so it must be the same object on each call. Its tick
    // covers the whole list.
    const row = { key, name: t(title), depth: 0, folder: root, isOpen, nodes, shown, canCheck: true, areFiles: false };
    return isOpen ? [row, ...below(nodes, 1, key, false)] : [row];
  });
};

export const clickRows = (entries: readonly ClickEntry[], { open, marked }: TreeState): ClickRow[] => {
  const below = (list: readonly ClickEntry[], depth: number, path: string): ClickRow[] =>
    list.flatMap((entry, index) => {
      const { name, item } = entry;
      const key = `${path}/${index}`;
      const isOpen = open.has(item);
      // The item comes from the loaded data and outlives the entries, which are rebuilt when any
      // list arrives.
      const folder = entry.entries && item;
      const row: ClickRow = { key, name, depth, folder, isOpen, entry, isMarked: item === marked };
      return entry.entries && isOpen ? [row, ...below(entry.entries, depth + 1, key)] : [row];
    });
  return below(entries, 0, '');
};
