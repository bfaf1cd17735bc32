/*
 * Checks the tree operations by drawing the visible rows as text. The cases share one `tree`,
 * which works because an operation returns a new tree and leaves the open nodes of the old one
 * untouched.
 */
import {
  listToTree,
  type Tree,
  type TreeNode,
  treeCollapse,
  treeExpand,
  treeSearch,
  treeToSearchFlatList,
} from './tree';

interface Place {
  id: number | string;
  name: string;
  parentId?: number | string | null;
}

/**
 * Entry 3 comes before its parent 1 and names it as the text '1', which matches because ids are
 * compared as strings. Parent 99 is not in the list and 5 is its own parent, so both entries
 * become roots.
 */
const places: Place[] = [
  { id: 3, name: '三层', parentId: '1' },
  { id: 1, name: '主体', parentId: null },
  { id: 2, name: '二层', parentId: 1 },
  { id: 31, name: '梁', parentId: 3 },
  { id: 32, name: '板', parentId: 3 },
  { id: 4, name: '装饰 (外)', parentId: 99 },
  { id: 5, name: '自己', parentId: 5 },
];

const tree = listToTree(places);
const node = (id: number) => tree.listMap.get(String(id)) as TreeNode<Place>;
/**
 * A closed node at level 2 is drawn as `--梁`, an open root as `主体+`.
 */
const drawn = (seen: Tree<Place>) =>
  treeToSearchFlatList(seen).map((row) => `${'-'.repeat(row.level)}${row.node.name}${row.open ? '+' : ''}`);
const holding = (text: string) => treeSearch(tree, ({ name }) => name.includes(text));

// Closing a node during a search changes only the search's own open set, so ending the search
// brings back `tree.open`, which is empty here.
test.each<[string, Tree<Place>, string[]]>([
  ['entries without a parent are roots', tree, ['主体', '装饰 (外)', '自己']],
  [
    'an opened node shows its children in their order',
    treeExpand(tree, node(1)),
    ['主体+', '-三层', '-二层', '装饰 (外)', '自己'],
  ],
  [
    'opening a hidden node also opens its parents',
    treeExpand(tree, node(3)),
    ['主体+', '-三层+', '--梁', '--板', '-二层', '装饰 (外)', '自己'],
  ],
  [
    'nodes below a closed node stay open',
    treeExpand(treeCollapse(treeExpand(tree, node(3)), node(1)), node(1)),
    ['主体+', '-三层+', '--梁', '--板', '-二层', '装饰 (外)', '自己'],
  ],
  ['a search shows the matches and their parents', holding('梁'), ['主体+', '-三层+', '--梁']],
  [
    'a match can be opened to show all its children',
    treeExpand(holding('三层'), node(3)),
    ['主体+', '-三层+', '--梁', '--板'],
  ],
  ['closing during a search hides the matches below', treeCollapse(holding('梁'), node(1)), ['主体']],
  ['special characters are searched for literally', holding('('), ['装饰 (外)']],
  ['a search without matches shows nothing', holding('屋面'), []],
  [
    'after a search, the tree is as before',
    treeSearch(treeCollapse(holding('梁'), node(1))),
    ['主体', '装饰 (外)', '自己'],
  ],
])('%s', (_what, seen, rows) => {
  expect(drawn(seen)).toEqual(rows);
});
