import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { GroupRow } from '#/choosers/checkpoints/rows';
import { inColumn } from '#/core/tokens';
import { listToTree, type TreeRow, treeToFlatList } from '#/core/tree';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';

/** A title that folds what names it as its parent, or with a `leaf` what stands at the end of a branch. */
export interface TreeEntry<Leaf> {
  id: string;
  parentId?: string;
  title: string;
  leaf?: Leaf;
}

interface Props<Leaf> {
  entries: readonly TreeEntry<Leaf>[];
  renderLeaf: (leaf: Leaf, level: number) => ReactNode;
  /** All titles are open at first. */
  startsOpen?: boolean;
  /** Hears which titles are opened. One whose entries could not be loaded, which answers false, closes again. */
  onOpen?: (id: string) => Promise<boolean> | undefined;
  onRefresh?: () => void;
}

/** A tree of any size, of which only the rows in sight exist. */
export function FoldingTree<Leaf>({ entries, renderLeaf, startsOpen = false, onOpen, onRefresh }: Props<Leaf>) {
  const tree = useMemo(() => listToTree<TreeEntry<Leaf>>(entries), [entries]);
  /** The titles that are not as they were at first. */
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
