import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import type { Organisation } from '#/core/records';
import { ancestorsOf, listToTree, type Tree, type TreeNode, treeSearch } from '#/core/tree';
import { organisationData } from '#/services/tenant/organisations';

/** Both set: all of a branch is chosen. Only `selected`: a part of it. */
export interface Marks {
  selected?: boolean;
  allSelected?: boolean;
}

/** An entry of a tree of organisations, projects or model elements. */
export interface MarkedEntry extends Marks {
  id?: Id;
  parentId?: Id | null;
  name?: string;
  /** The kind of organisation, which has a picture. */
  type?: string;
  /** false keeps it from being searched for. */
  selectable?: boolean;
  /** JSON text; finished entries are left out. */
  extData?: string;
  orderNum?: number;
  expand?: boolean;
  disabled?: boolean;
  /** Shown while a search runs. */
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
  /** What stands below a match is shown too. */
  searchShowLeaf?: boolean;
  /** Called after each child, to reorder the children. */
  sortFunc?: (children: MarkedNode[], child: MarkedNode) => void;
}

const markBelow = (node: MarkedNode): void => {
  node.match = true;
  node.children.forEach(markBelow);
};

/** The tree of copies that a view marks and folds; a search notes in it what is shown. */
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
  /** Branches get no marks of their own. */
  onlyLeafCheck?: boolean;
  isLeaf?: (entry: MarkedNode) => boolean;
  /** Hears of every entry whose marks changed, with a copy from before. */
  onItemUpdate?: (entry: MarkedNode, before: MarkedNode) => void;
}

/** Ticks an entry with all below it, or takes the ticks away, and brings the marks above it in line. */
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
