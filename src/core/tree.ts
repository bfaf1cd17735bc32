/** An entry of a flat list with its children. */
export type TreeNode<T> = T & { children: TreeNode<T>[] };

/** Result of a search: the nodes that match, and their ancestors. */
type Found = ReadonlyMap<string, 'match' | 'way'>;

/** A tree and its open nodes. Every operation returns a new tree, which shares the nodes. */
export interface Tree<T = object> {
  idKey: string;
  parentIdKey: string;
  listMap: ReadonlyMap<string, TreeNode<T>>;
  /** The root nodes. */
  treeData: readonly TreeNode<T>[];
  open: ReadonlySet<string>;
  /** Set during a search, which has its own set of open nodes. */
  search?: { found: Found; open: ReadonlySet<string> };
}

export interface TreeRow<T = object> {
  node: TreeNode<T>;
  /** 0 for root nodes. */
  level: number;
  open: boolean;
}

const field = (record: object, key: string): unknown => (record as Record<string, unknown>)[key];

export const nodeId = <T extends object>({ idKey }: Pick<Tree<T>, 'idKey'>, node: object): string =>
  String(field(node, idKey));

const parentOf = <T extends object>({ listMap, parentIdKey }: Tree<T>, node: TreeNode<T>): TreeNode<T> | undefined => {
  const parent = listMap.get(String(field(node, parentIdKey)));
  return parent === node ? undefined : parent;
};

/** Builds the tree in the order of the list. An entry without a parent in the list becomes a root node. */
export function listToTree<T extends object>(
  list: readonly T[],
  idKey = 'id',
  parentIdKey = 'parentId',
  visit: (entry: T) => T = (entry) => entry,
): Tree<T> {
  const nodes = list.map((entry): TreeNode<T> => ({ ...visit(entry), children: [] }));
  const listMap = new Map(nodes.map((node) => [nodeId({ idKey }, node), node]));
  const treeData: TreeNode<T>[] = [];
  const tree = { idKey, parentIdKey, listMap, treeData, open: new Set<string>() };
  for (const node of listMap.values()) (parentOf(tree, node)?.children ?? treeData).push(node);
  return tree;
}

/** Returns the ancestors of a node, the nearest first. */
export function ancestorsOf<T extends object>(tree: Tree<T>, node: TreeNode<T>): TreeNode<T>[] {
  const above = new Set<TreeNode<T>>();
  let parent = parentOf(tree, node);
  while (parent && !above.has(parent)) {
    above.add(parent);
    parent = parentOf(tree, parent);
  }
  return [...above];
}

const withOpen = <T>(tree: Tree<T>, change: (open: Set<string>) => void): Tree<T> => {
  const open = new Set(tree.search?.open ?? tree.open);
  change(open);
  return tree.search ? { ...tree, search: { ...tree.search, open } } : { ...tree, open };
};

/** Opens nodes and all their ancestors. */
export const treeExpand = <T extends object>(tree: Tree<T>, ...nodes: TreeNode<T>[]): Tree<T> =>
  withOpen(tree, (open) => {
    for (const node of nodes) for (const one of [node, ...ancestorsOf(tree, node)]) open.add(nodeId(tree, one));
  });

export const treeCollapse = <T extends object>(tree: Tree<T>, node: TreeNode<T>): Tree<T> =>
  withOpen(tree, (open) => open.delete(nodeId(tree, node)));

/** Finds the nodes that pass the test and opens their ancestors. Without a test, the search ends. */
export function treeSearch<T extends object>(tree: Tree<T>, test?: (node: TreeNode<T>) => boolean): Tree<T> {
  if (!test) return { ...tree, search: undefined };
  const found = new Map<string, 'match' | 'way'>();
  const open = new Set<string>();
  for (const node of tree.listMap.values()) {
    if (!test(node)) continue;
    found.set(nodeId(tree, node), 'match');
    for (const above of ancestorsOf(tree, node)) {
      const id = nodeId(tree, above);
      if (open.has(id)) break;
      open.add(id);
      if (!found.has(id)) found.set(id, 'way');
    }
  }
  return { ...tree, search: { found, open } };
}

function rowsOf<T extends object>(tree: Tree<T>, open: ReadonlySet<string>, found?: Found): TreeRow<T>[] {
  const rows: TreeRow<T>[] = [];
  const walk = (nodes: readonly TreeNode<T>[], level: number, all: boolean) => {
    for (const node of nodes) {
      const id = nodeId(tree, node);
      const mark = found?.get(id);
      if (!all && !mark) continue;
      rows.push({ node, level, open: open.has(id) });
      // Below a match, all nodes can be shown.
      if (open.has(id)) walk(node.children, level + 1, all || mark === 'match');
    }
  };
  walk(tree.treeData, 0, !found);
  return rows;
}

/** Returns the visible nodes in display order. */
export const treeToFlatList = <T extends object>(tree: Tree<T>): TreeRow<T>[] => rowsOf(tree, tree.open);

/** Returns the visible nodes of a search result. */
export const treeToSearchFlatList = <T extends object>(tree: Tree<T>): TreeRow<T>[] =>
  tree.search ? rowsOf(tree, tree.search.open, tree.search.found) : treeToFlatList(tree);
