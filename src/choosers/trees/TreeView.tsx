/*
 * Draws a filterable tree whose marks and folds are stored on the nodes themselves. The data and
 * the filter text go through `build` into a tree kept in a ref, `rowsOf` flattens its open and
 * matching part, and `draw` renders each row. Taps change nodes in place, which React cannot
 * notice, so each such change must be followed by `redraw`. The parent can also build trees, swap
 * the list or borrow rows through the handle, which goes to `onItemSelected` as well.
 */
import { type ReactNode, type Ref, useImperativeHandle, useReducer, useRef, useState } from 'react';
import { type DimensionValue, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, size, space } from '#/core/tokens';
import type { Tree } from '#/core/tree';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchField } from '#/widgets/search/SearchField';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import { CheckView } from './CheckView';
import { buildMarkedTree, type MarkedEntry, type MarkedNode, type MarkOptions, toggleMark } from './treeMarks';

interface TreeViewHandle {
  processData: (list: readonly MarkedEntry[] | null | undefined, keywords?: string) => readonly MarkedNode[];
  /** Shows another list with the current filter. */
  updateDataOut: (list: readonly MarkedEntry[]) => void;
  /** A root with everything below it, for use in another list. */
  renderItem: (info: { item: MarkedNode }) => ReactNode;
}

interface Props extends MarkOptions {
  ref?: Ref<TreeViewHandle>;
  data: readonly MarkedEntry[];
  /** Builds the roots, instead of the tree itself. */
  processData?: (list: readonly MarkedEntry[] | null | undefined, keywords: string) => MarkedNode[];
  onItemSelected?: (entry: MarkedNode, view: TreeViewHandle) => void;
  onExpand?: (entry: MarkedNode) => void;
  renderItem?: (level: number, entry: MarkedNode, navigation: MaybeNavigator) => ReactNode;
  /**
   * Fold state of the nodes that have no `expand` of their own; true by default.
   */
  expandAll?: boolean;
  /** Shows check boxes instead of a single choice. */
  multiple?: boolean;
  search?: boolean;
  searchPlaceholder?: string;
  searchShowLeaf?: boolean;
  width?: DimensionValue;
  getItemContent?: (entry: MarkedNode) => ReactNode;
  renderLegendsView?: (iconStyle: StyleProp<ViewStyle>) => ReactNode;
  renderIcon?: (entry: MarkedNode, iconStyle: StyleProp<ViewStyle>) => ReactNode;
  sortFunc?: (children: MarkedNode[], child: MarkedNode) => void;
  selectedItem?: MarkedEntry | null;
  numberOfLines?: number;
  navigation?: MaybeNavigator;
}

interface Row {
  key: string;
  node: MarkedNode;
  level: number;
}

const INDENT = 8;
/**
 * Shared by the legend and the row icons, so that both get the same size.
 */
const iconStyle = { width: 14, height: 14 };

/**
 * Undefined if the tenant has no local configuration.
 */
const currentOrgId = () => storage.loadLocalConfig(storage.getTenantId())?.orgId;

/** A tree with folding and a filter, in which one entry is chosen or several are ticked. */
export function TreeView(props: Props) {
  const { ref, data, search = true, multiple = false, expandAll = true, navigation, renderItem } = props;
  const { onlyLeafCheck = true, isLeaf = ({ children }) => !children.length, onItemUpdate, onItemSelected } = props;
  // The count is never read. Raising it only makes React render again after a node was changed in
  // place.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const [keywords, setKeywords] = useState('');

  const build = (list: readonly MarkedEntry[] | null | undefined, words: string): Tree<MarkedEntry> => {
    // `sortFunc` and `searchShowLeaf` reach the builder through the spread props.
    const tree = buildMarkedTree(list, { ...props, keywords: words });
    // Replaces only the roots. The rest of the tree, which `toggleMark` receives later, still
    // comes from `buildMarkedTree`.
    return props.processData ? { ...tree, treeData: props.processData(list, words) } : tree;
  };
  // The nodes contain the marks, so build new ones only for another list or filter.
  const built = useRef<{ data: typeof data; keywords: string; tree: Tree<MarkedEntry> }>(null);
  // Compares the array by identity, so a parent should pass the same one between renders. A new
  // array with equal content would rebuild the tree and drop the marks and folds made so far.
  // Changes of other props do not rebuild it.
  if (!built.current || built.current.data !== data || built.current.keywords !== keywords) {
    built.current = { data, keywords, tree: build(data, keywords) };
  }
  const { tree } = built.current;

  // The default applies only while `expand` is undefined. With `expandAll` true, the first toggle
  // of such a node therefore stores false and closes it.
  const isOpen = ({ expand = expandAll }: MarkedNode) => expand;
  const toggle = (node: MarkedNode) => {
    node.expand = !isOpen(node);
    redraw();
    props.onExpand?.(node);
  };
  const rowsOf = (nodes: readonly MarkedNode[], level = 0): Row[] =>
    nodes.flatMap((node) => {
      // Drops the node together with everything below it, so an ancestor must carry `match` for a
      // matching descendant to appear.
      if (keywords && !node.match) return [];
      // A custom `renderItem` gets only the roots, each with its children, and has to draw the
      // lower levels itself.
      const below = isOpen(node) && !renderItem ? rowsOf(node.children, level + 1) : [];
      return [{ key: String(node.id), node, level }, ...below];
    });

  const choose = (node: MarkedNode) => {
    node.selected = true;
    redraw();
    onItemSelected?.(node, handle);
  };
  const check = (node: MarkedNode) => {
    // Passes on the defaults resolved above, so that marking follows the same leaf rule as the
    // check boxes. With these defaults a parent is not a leaf, so ticking a child leaves the marks
    // above it unchanged. With `onlyLeafCheck` false, ticking one of two unticked children leaves
    // the parent selected but not `allSelected`, which is the mixed state.
    toggleMark(tree, node, { onlyLeafCheck, isLeaf, onItemUpdate });
    onItemSelected?.(node, handle);
    redraw();
  };
  const contentOf = (node: MarkedNode): ReactNode => {
    const content = props.getItemContent?.(node) ?? (multiple ? node.name : '');
    // In a filtered single-choice tree, a text gives way to the name if the name contains the
    // filter. Content that is not a text stays as it is.
    const isFiltered = typeof content === 'string' && keywords && node.name?.includes(keywords);
    return isFiltered && !multiple ? node.name : content;
  };
  // Without a selected item, the user interface highlights the organisation from the local
  // configuration.
  const highlighted = props.selectedItem ? props.selectedItem.id : currentOrgId();

  // In a single choice, a row is highlighted if it has both marks or the highlighted id. With
  // `multiple`, tapping a row only folds it, and ticking is left to the box.
  const draw = ({ node, level }: Row): ReactNode => {
    if (renderItem) return renderItem(level, node, navigation);
    // Branches get no box while only leaves may be ticked.
    const hasBox = multiple && (!onlyLeafCheck || isLeaf(node));
    // An icon drawn here suppresses the `ORG_TYPE_` icon below, so a row does not show both.
    const icon = node.type ? props.renderIcon?.(node, iconStyle) : undefined;
    return (
      <View style={[styles.row, { paddingLeft: level * INDENT }]}>
        {icon}
        <View style={styles.item}>
          <TreeSelectItemView
            nodeItem={node}
            expand={isOpen(node)}
            expandable={node.children.length > 0}
            checkable={false}
            selected={multiple ? node.selected : (node.selected && node.allSelected) || sameId(node.id, highlighted)}
            keywords={keywords}
            numberOfLines={multiple ? 2 : (props.numberOfLines ?? 0)}
            loadIconName={() => (node.type && !icon ? `ORG_TYPE_${node.type}` : undefined)}
            getContent={contentOf}
            onExpand={toggle}
            onCollapse={toggle}
            onItemClick={multiple ? toggle : choose}
            accessory={
              hasBox && (
                <Pressable
                  role="checkbox"
                  aria-checked={node.selected && !node.allSelected ? 'mixed' : Boolean(node.selected)}
                  aria-label={node.name}
                  disabled={node.disabled}
                  style={styles.box}
                  onPress={() => check(node)}
                >
                  <CheckView item={node} />
                </Pressable>
              )
            }
          />
        </View>
      </View>
    );
  };

  const handle: TreeViewHandle = {
    // Builds a separate tree and leaves the displayed one alone. Without `words` the result is
    // unfiltered, even while the user is searching.
    processData: (list, words = '') => build(list, words).treeData,
    updateDataOut: (list) => {
      // Stored under the current `data` and `keywords`, so that the check at the top accepts this
      // tree in the next render instead of rebuilding it from `data`.
      built.current = { data, keywords, tree: build(list, keywords) };
      redraw();
    },
    renderItem: ({ item }) => rowsOf([item]).map((row) => <View key={row.key}>{draw(row)}</View>),
  };
  // Without a dependency list, the ref is renewed after each render, so the parent's calls see the
  // current filter and props.
  useImperativeHandle(ref, () => handle);

  // Computed in every render and not memoised, because folding changes the nodes but not the
  // identity of the tree.
  const rows = rowsOf(tree.treeData);
  return (
    <View style={[styles.view, { width: props.width ?? '75%' }]}>
      {search && (
        <SearchField
          value={keywords}
          placeholder={props.searchPlaceholder ?? t('按照名称过滤')}
          onChangeText={setKeywords}
          style={styles.search}
        />
      )}
      {props.renderLegendsView?.(iconStyle)}
      {keywords && !rows.length ? <NoDataView /> : <WindowList entries={rows} render={draw} style={styles.list} />}
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, paddingTop: 10, backgroundColor: color.white },
  search: { marginHorizontal: space.settings, marginBottom: 10 },
  list: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  item: { flex: 1 },
  box: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
});
