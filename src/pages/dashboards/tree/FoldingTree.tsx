import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GroupRow } from '#/choosers/checkpoints/rows';
import { inColumn } from '#/core/tokens';
import { listToTree, type TreeRow, treeToFlatList } from '#/core/tree';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';

/** A row of the tree: a title that can be expanded, or a `leaf`. */
export interface TreeEntry<Leaf> {
  id: string;
  parentId?: string;
  title: string;
  leaf?: Leaf;
}

interface Props<Leaf> {
  entries: readonly TreeEntry<Leaf>[];
  renderLeaf: (leaf: Leaf, level: number) => ReactNode;
  /** All titles are expanded at first. */
  startsOpen?: boolean;
  /** Called when a title is expanded. If it resolves to false, loading has failed and the title is collapsed again. */
  onOpen?: (id: string) => Promise<boolean> | undefined;
  onRefresh?: () => void;
}

/** A tree that renders only its visible rows, so it can have any size. */
export function FoldingTree<Leaf>({ entries, renderLeaf, startsOpen = false, onOpen, onRefresh }: Props<Leaf>) {
  const tree = useMemo(() => listToTree<TreeEntry<Leaf>>(entries), [entries]);
  /** The titles that the user has expanded or collapsed. */
  const [turned, setTurned] = useState<ReadonlySet<string>>(new Set());
  const rows = useMemo(() => {
    const open = startsOpen ? new Set([...tree.listMap.keys()].filter((id) => !turned.has(id))) : turned;
    return treeToFlatList({ ...tree, open }).map((row) => ({ ...row, key: row.node.id }));
  }, [tree, turned, startsOpen]);
  const toggle = useCallback(
    (id: string, isOpen: boolean) => {
      const turn = () =>
        setTurned((before) => {
          const after = new Set(before);
          if (!after.delete(id)) after.add(id);
          return after;
        });
      turn();
      if (!isOpen) void onOpen?.(id)?.then((hasEntries) => hasEntries || turn());
    },
    [onOpen],
  );
  const render = useCallback(
    ({ node, level, open }: TreeRow<TreeEntry<Leaf>>) =>
      node.leaf === undefined ? (
        <GroupRow name={node.title} level={level} open={open} onPress={() => toggle(node.id, open)} />
      ) : (
        renderLeaf(node.leaf, level)
      ),
    [renderLeaf, toggle],
  );
  return (
    <WindowList
      entries={rows}
      render={render}
      onRefresh={onRefresh}
      empty={<NoDataView />}
      contentStyle={styles.column}
    />
  );
}

const styles = StyleSheet.create({ column: inColumn.form });
