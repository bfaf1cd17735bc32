import type { CheckNode, TreeData, TreeList } from './treeData';

/** The hidden nodes. All others are shown. */
export type Hidden = ReadonlySet<CheckNode>;

const subtree = (nodes: readonly CheckNode[]): CheckNode[] =>
  nodes.flatMap((node) => [node, ...subtree(node.items ?? [])]);

/** Hides or shows nodes and everything below them. */
export const hide = (hidden: Hidden, nodes: readonly CheckNode[], isHidden: boolean): Hidden => {
  const next = new Set(hidden);
  for (const node of subtree(nodes)) isHidden ? next.add(node) : next.delete(node);
  return next;
};

/** How many of the leaves are visible. "none" for an empty list. */
export type Shown = 'none' | 'some' | 'all';

export const shownOf = (nodes: readonly CheckNode[], hidden: Hidden): Shown => {
  let [hasShown, hasHidden] = [false, false];
  const look = (list: readonly CheckNode[]): void => {
    for (const node of list) {
      if (hasShown && hasHidden) return;
      if (node.items?.length) look(node.items);
      else if (hidden.has(node)) hasHidden = true;
      else hasShown = true;
    }
  };
  look(nodes);
  if (!hasShown) return 'none';
  return hasHidden ? 'some' : 'all';
};

const conditions: Record<string, (node: CheckNode) => object> = {
  floor: ({ name }) => ({ levelName: name }),
  category: ({ id }) => ({ categoryId: id }),
  specialty: ({ name }) => ({ specialty: name }),
  systemType: ({ name }) => ({ systemType: name === '未设系统类型' ? '' : name }),
};

const conditionOf = (node: CheckNode) => conditions[node.type ?? '']?.(node);

/** Conditions for the hidden nodes. For each, it uses the lowest nodes that the page can distinguish. */
const hiddenConditions = (nodes: readonly CheckNode[], hidden: Hidden): object[] =>
  nodes.flatMap((node) => {
    const { items = [] } = node;
    const own = hidden.has(node) && !items.some(conditionOf) && conditionOf(node);
    return [...(own ? [own] : []), ...hiddenConditions(items, hidden)];
  });

/** Each of these trees contains the whole model, so if one is completely hidden, nothing is left to show. */
const wholeModel: TreeList[] = ['treeFloorList', 'treeBuildList', 'treeSpecialtyList'];

type FilterCall = [action: string, list?: object[]];

/** The call that applies the ticks in the trees to the viewer's page. */
export const partsFilter = (data: Partial<TreeData>, hidden: Hidden): FilterCall => {
  const whole = wholeModel.map((list) => (data[list] ?? []) as CheckNode[]);
  if (whole.some((nodes) => nodes.length && shownOf(nodes, hidden) === 'none')) return ['FILTER_ACTION_HIDE_ALL'];
  const list = hiddenConditions([...whole.flat(), ...(data.treeSystemList ?? [])], hidden);
  return list.length ? ['FILTER_ACTION_SHOW_ALL_WITH_CONDITION', list] : ['FILTER_ACTION_SHOW_ALL'];
};

/** The same for the files of an integrated model. */
export const filesFilter = ({ fileList = [] }: Partial<TreeData>, hidden: Hidden): FilterCall => [
  'FILTER_ACTION_SHOW_BY_FILE_CONDITIONS',
  subtree(fileList).flatMap((node) => (node.sceneId && !hidden.has(node) ? [{ sceneId: node.sceneId }] : [])),
];
