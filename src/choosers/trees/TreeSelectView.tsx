/*
 * Shows a flat list of entries as a foldable tree and reports the one entry that the user taps.
 * The list becomes a tree, the tree becomes the visible rows, and `WindowList` draws them. The
 * only state kept here is the set of closed branches; the selected entry belongs to the caller and
 * comes back in through `selectedItem`.
 */
import { useMemo, useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { type Id, sameId } from '#/core/ids';
import { listToTree, nodeId, type TreeNode, type TreeRow, treeToFlatList } from '#/core/tree';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';

export interface TreeEntry {
  id: Id;
  name: string;
  parentId?: Id | null;
}

interface Props<Entry extends TreeEntry> {
  dataList?: readonly Entry[];
  selectedItem?: Entry | null;
  /** Whether an entry can be chosen. The others only open and close. */
  canSelected?: (entry: Entry) => boolean;
  /** Called with the entry and its index in the list. */
  selectCallback?: (entry: Entry, index: number) => void;
  style?: StyleProp<ViewStyle>;
}

const INDENT = 32;

/** A tree from which the user chooses one entry. All of it is open at first. */
export function TreeSelectView<Entry extends TreeEntry>(props: Props<Entry>) {
  const { dataList, selectedItem, canSelected = () => true, selectCallback } = props;
  // Rebuilt when the array itself is another one, so changing entries inside the same array has no
  // effect here.
  const tree = useMemo(() => listToTree(dataList ?? []), [dataList]);
  // Holds closed rather than open branches, so entries that arrive with a later list start open
  // without further work.
  const [closed, setClosed] = useState<ReadonlySet<string>>(new Set());
  const entries = useMemo(() => {
    const open = new Set([...tree.listMap.keys()].filter((id) => !closed.has(id)));
    // The key must equal the entry's key in `listMap`, because `toggle` stores it in `closed` and
    // the filter above compares the two.
    return treeToFlatList({ ...tree, open }).map((row) => ({ ...row, key: nodeId(tree, row.node) }));
  }, [tree, closed]);

  // Has to stay below the hooks, which must run in the same order in every render.
  if (!entries.length) return <NoDataView />;

  const toggle = (id: string) =>
    setClosed((before) => {
      // A copy is needed because React skips the update if it gets the same set back. `delete`
      // returns false for a branch that was not closed, and that branch is then added.
      const after = new Set(before);
      if (!after.delete(id)) after.add(id);
      return after;
    });
  const choose = (node: TreeNode<Entry>, key: string) => {
    // Looks up the caller's own entry, since the rows hold tree nodes. An index of -1 yields no
    // entry, and the tap is ignored.
    const index = (dataList ?? []).findIndex(({ id }) => sameId(id, node.id));
    const entry = dataList?.[index];
    if (!entry) return;
    if (canSelected(entry)) selectCallback?.(entry, index);
    else toggle(key);
  };
  const render = ({ node, level, open, key }: TreeRow<Entry> & { key: string }) => (
    <TreeSelectItemView
      nodeItem={node}
      expand={open}
      expandable={node.children.length > 0}
      selected={sameId(node.id, selectedItem?.id)}
      onExpand={() => toggle(key)}
      onCollapse={() => toggle(key)}
      onItemClick={() => choose(node, key)}
      itemStyle={{ paddingLeft: level * INDENT }}
    />
  );
  return <WindowList entries={entries} render={render} style={[styles.list, props.style]} />;
}

const styles = StyleSheet.create({ list: { flex: 1 } });
