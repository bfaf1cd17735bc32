import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { ancestorsOf, listToTree, type Tree, type TreeNode, treeSearch } from '#/core/tree';
import { organisationData } from '#/services/tenant/organisations';

/** With both set, the whole branch is chosen. With only `selected`, a part of it is. */
export interface Marks {
  selected?: boolean;
  allSelected?: boolean;
}

/** An entry of a tree of organisations, projects or model elements. */
export interface MarkedEntry extends Marks {
  id?: Id;
  parentId?: Id | null;
  name?: string;
  /** The type of organisation, which selects the icon. */
  type?: string;
  /** False excludes the entry from searches. */
  selectable?: boolean;
  /** JSON. Completed entries are hidden. */
  extData?: string;
  orderNum?: number;
  expand?: boolean;
  disabled?: boolean;
  /** True if the entry is shown during a search. */
  match?: boolean;
}

export type MarkedNode = TreeNode<MarkedEntry>;

const isCompleted = (entry: MarkedEntry): boolean =>
  Boolean(organisationData(entry as Organisation).extData?.completed);

const inOrder = (list: readonly MarkedEntry[]) =>
  EditionConfig.isSortByOrderNum()
    ? [...list].sort((a, b) => (a.orderNum && b.orderNum ? a.orderNum - b.orderNum : 0))
    : list;

interface BuildOptions {
  keywords?: string;
  /** Also shows everything below a match. */
  searchShowLeaf?: boolean;
  /** Called after each child, to reorder the children. */
  sortFunc?: (children: MarkedNode[], child: MarkedNode) => void;
}

const markBelow = (node: MarkedNode): void => {
  node.match = true;
  node.children.forEach(markBelow);
};

/** Builds a tree of copies, which hold a view's marks and folds. A search marks the entries to show. */
export function buildMarkedTree(
  list: readonly MarkedEntry[] | null | undefined,
  { keywords = '', searchShowLeaf = true, sortFunc }: BuildOptions = {},
): Tree<MarkedEntry> {
  const entries = Array.isArray(list) ? inOrder(list).filter((entry) => !isCompleted(entry)) : [];
  const tree = listToTree<MarkedEntry>(entries);
  if (sortFunc) {
    for (const node of tree.listMap.values()) {
      const children = node.children.splice(0);
      for (const child of children) {
        node.children.push(child);
        sortFunc(node.children, child);
      }
    }
  }
  if (!keywords) return tree;
  const isMatch = ({ selectable, name }: MarkedNode) => selectable !== false && Boolean(name?.includes(keywords));
  for (const [id, how] of treeSearch(tree, isMatch).search?.found ?? []) {
    const node = tree.listMap.get(id);
    if (!node) continue;
    node.match = true;
    if (how === 'match' && searchShowLeaf) markBelow(node);
  }
  return tree;
}

export interface MarkOptions {
  /** Branches cannot be marked themselves. */
  onlyLeafCheck?: boolean;
  isLeaf?: (entry: MarkedNode) => boolean;
  /** Called for each entry whose marks have changed, with a copy of its previous state. */
  onItemUpdate?: (entry: MarkedNode, before: MarkedNode) => void;
}

/** Ticks or unticks an entry and everything below it, and updates the marks above it. */
export function toggleMark(tree: Tree<MarkedEntry>, node: MarkedNode, options: MarkOptions): void {
  const { onlyLeafCheck = true, isLeaf, onItemUpdate } = options;
  const mark = (entry: MarkedNode, selected: boolean, allSelected: boolean): boolean => {
    const before = { ...entry };
    Object.assign(entry, { selected, allSelected });
    const changed = Boolean(before.selected) !== selected || Boolean(before.allSelected) !== allSelected;
    if (changed) onItemUpdate?.(entry, before);
    return changed;
  };
  const markAll = (entry: MarkedNode, chosen: boolean): void => {
    mark(entry, chosen, chosen);
    for (const child of entry.children) markAll(child, chosen);
  };
  markAll(node, !(node.selected && node.allSelected));
  for (const above of ancestorsOf(tree, node)) {
    if (onlyLeafCheck && !isLeaf?.(above)) return;
    const selected = above.children.some((child) => child.selected);
    const allSelected = selected && above.children.every((child) => child.selected && child.allSelected);
    if (!mark(above, selected, allSelected)) return;
  }
}
