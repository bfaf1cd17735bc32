import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Id, sameId } from '#/core/ids';
import { inColumn } from '#/core/tokens';
import { nodeId, type TreeRow, treeToFlatList } from '#/core/tree';
import { PendingView } from '#/transport/network/PendingView';
import type { RecordAnswer } from '#/widgets/lists/RecordLoader';
import { useRecords } from '#/widgets/lists/useRecords';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { type CheckpointNode, type CheckpointRecord, readCatalogue } from './catalogue';
import { ItemSearch } from './ItemSearch';
import { LastUsed } from './LastUsed';
import { lastUsedIn } from './lastUsedItems';
import { GroupRow, ItemRow } from './rows';

interface Props<Item extends CheckpointRecord> {
  /** Loads the catalogue as a flat list. */
  load: () => Promise<RecordAnswer<Item>>;
  /** Identifies the catalogue if there are several. */
  query?: unknown;
  placeholder?: string;
  /** Shows all groups open at first. */
  startsOpen?: boolean;
  /** Key under which the last choices are remembered. A long catalogue shows them at the top. */
  remembered?: string;
  /** The ticked items. If given, several items can be chosen. */
  ticked?: readonly { id?: Id }[];
  /** Whether an item can be combined with the ticked ones. By default, all can. */
  fits?: (item: Item) => boolean;
  /** The current choice, if only one item can be chosen. */
  selected?: { id?: Id };
  /** Shown above the search field. */
  renderHeader?: (isSearching: boolean) => ReactNode;
  /** Buttons beside an item. `path` contains the names of its groups, each followed by "/". */
  renderActions?: (item: CheckpointNode<Item>, path: string) => ReactNode;
  renderGroupActions?: (group: CheckpointNode<Item>) => ReactNode;
  onItem: (item: CheckpointNode<Item>, path: string) => void;
}

/** Shorter catalogues show no last choices, since all their items are easy to find. */
const MANY = 20;

/** A catalogue of checkpoints as a tree with groups that fold. */
export function CheckpointTreeView<Item extends CheckpointRecord>(props: Props<Item>) {
  const { load, placeholder, startsOpen = false, remembered, ticked, fits, selected, renderHeader } = props;
  const { query = null, renderActions, renderGroupActions, onItem } = props;
  const list = useRecords({ load, query });
  const catalogue = useMemo(() => readCatalogue(list.records), [list.records]);
  const used = useMemo(
    () => (remembered && catalogue.items.length > MANY ? lastUsedIn(remembered, catalogue.items) : []),
    [remembered, catalogue],
  );
  /** The groups that the user has opened or closed, compared with the initial state. */
  const [turned, setTurned] = useState<ReadonlySet<string>>(new Set());
  const [words, setWords] = useState('');
  const rows = useMemo(() => {
    const { tree, top } = catalogue;
    const open = startsOpen ? new Set([...tree.listMap.keys()].filter((key) => !turned.has(key))) : turned;
    return treeToFlatList({ ...tree, treeData: top, open }).map((row) => ({ ...row, key: nodeId(tree, row.node) }));
  }, [catalogue, startsOpen, turned]);

  const toggle = (key: string) =>
    setTurned((before) => {
      const after = new Set(before);
      if (!after.delete(key)) after.add(key);
      return after;
    });

  const renderItem = (item: CheckpointNode<Item>, shownPath?: string, level?: number) => {
    const path = catalogue.pathOf(item);
    const isTicked = ticked?.some(({ id }) => sameId(id, item.id));
    return (
      <ItemRow
        name={item.name}
        path={shownPath}
        words={words}
        level={level}
        ticked={isTicked}
        disabled={!isTicked && fits?.(item) === false}
        selected={selected && sameId(selected.id, item.id)}
        opens={!ticked && !selected}
        actions={renderActions?.(item, path)}
        onPress={() => onItem(item, path)}
      />
    );
  };
  const render = ({ node, level, open: isOpen, key }: TreeRow<Item> & { key: string }) =>
    catalogue.isGroup(node) ? (
      <View style={styles.group}>
        <View style={styles.fill}>
          <GroupRow name={node.name} level={level} open={isOpen} onPress={() => toggle(key)} />
        </View>
        {renderGroupActions?.(node)}
      </View>
    ) : (
      renderItem(node, undefined, level)
    );

  const content = () => {
    if (!list.page) return <PendingView error={list.error} onRetry={list.retry} />;
    return (
      <WindowList
        entries={rows}
        render={render}
        header={<LastUsed items={used} renderItem={(item) => renderItem(item, catalogue.pathOf(item).slice(0, -1))} />}
        empty={<NoDataView />}
        style={styles.fill}
      />
    );
  };
  return (
    <View style={styles.column}>
      {renderHeader?.(!!words)}
      <ItemSearch {...{ catalogue, words, placeholder, renderItem }} onWords={setWords}>
        {content()}
      </ItemSearch>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, ...inColumn.form },
  fill: { flex: 1 },
  group: { flexDirection: 'row', alignItems: 'center' },
});
