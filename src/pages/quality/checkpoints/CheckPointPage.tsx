/*
 * Loads the checkpoints, builds a tree from them and shows one level of it at a time, as groups to
 * open and items to choose. The open level is a path of groups from the outermost inwards, and the
 * list, the breadcrumb and the back button all work on that path. Until the user moves, the path
 * is derived from the selected or last used item, so it adjusts itself when the records arrive. A
 * choice is remembered, handed to the caller's callback, and then closes the page.
 */
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Breadcrumb } from '#/choosers/checkpoints/Breadcrumb';
import { type CheckpointNode, readCatalogue } from '#/choosers/checkpoints/catalogue';
import { ItemSearch } from '#/choosers/checkpoints/ItemSearch';
import { LastUsed } from '#/choosers/checkpoints/LastUsed';
import { lastUsedIn, rememberUsed } from '#/choosers/checkpoints/lastUsedItems';
import { loadCheckpoints, openStandards, type PickerProps } from '#/choosers/checkpoints/picker';
import { GroupRow, ItemRow, StandardsAction } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { ancestorsOf } from '#/core/tree';
import { PendingView } from '#/transport/network/PendingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { useGoUp } from '#/widgets/tabs/useGoUp';

/**
 * Names the store of recent choices. `lastUsedIn` and `rememberUsed` have to get the same value,
 * or choices made here would not come back at the top.
 */
const CATALOGUE = 'quality';

/**
 * The user chooses the checkpoint for a form, one level of the catalogue after another. The page starts at the level of
 * the last choice, with earlier choices at the top.
 */
export default function CheckPointPage({ navigation, route }: PickerProps) {
  const { selectedCheckPoint, callback, qualityType, config } = route.params ?? {};
  const list = useRecords({ load: () => loadCheckpoints(qualityType, config), query: null });
  const catalogue = useMemo(() => {
    // If bills follow standards, a top-level entry without a standard is only a group.
    const needsStandard = config?.checkRequirement ?? true;
    return readCatalogue(list.records, ({ parentId, requirement }) => needsStandard && !parentId && !requirement);
  }, [list.records, config]);
  const used = useMemo(() => lastUsedIn(CATALOGUE, catalogue.items), [catalogue]);
  const start = useMemo(() => {
    // The current selection wins over the most recent choice. If neither is in the catalogue, the
    // path is empty and the page starts at the top level.
    const last = catalogue.items.find(({ id }) => sameId(id, selectedCheckPoint?.id)) ?? used[0];
    // The list shows the children of the last path entry, so the nearest group must come last. For
    // item 5 in group 2 in group 1 the path is [1, 2].
    return last ? ancestorsOf(catalogue.tree, last).reverse() : [];
  }, [catalogue, used, selectedCheckPoint]);
  /** The level that the user has opened. Going back leads up to the highest level that the user has seen. */
  const [moved, setMoved] = useState<{ path: readonly CheckpointNode[]; top: number }>();
  // Before the first move, `top` equals the length of the path, so going back leaves the page at
  // once instead of climbing to levels that the user never opened.
  const { path, top } = moved ?? { path: start, top: start.length };
  // Opening a group keeps `top`, and going up through the breadcrumb lowers it. From a start at
  // depth 2, a group gives depth 3 with `top` 2. A jump to depth 0 sets `top` to 0, and a group
  // opened from there closes again on going back.
  const setPath = (next: readonly CheckpointNode[]) => setMoved({ path: next, top: Math.min(top, next.length) });
  const [words, setWords] = useState('');
  // During a search the path is not what the user sees, so going back must not change it
  // unnoticed.
  useGoUp(!words && path.length > top ? () => setPath(path.slice(0, -1)) : undefined);

  const choose = (node: CheckpointNode) => {
    // Without a callback nobody would receive the choice, so a tap neither stores anything nor
    // closes the page.
    if (!callback) return;
    // The receiver gets the plain record without the subtree that the catalogue has attached to
    // it.
    const { children: _children, ...item } = node;
    rememberUsed(CATALOGUE, [node]);
    callback({ ...item, fullPath: catalogue.pathOf(node) });
    storage.goBack(navigation);
  };
  // Search results and recent choices come from different levels and need a path to tell them
  // apart. Rows of the open level go without one, since the breadcrumb already shows it.
  const renderItem = (node: CheckpointNode, fullPath?: string) => (
    <ItemRow
      name={node.name}
      path={fullPath}
      selected={sameId(node.id, selectedCheckPoint?.id)}
      actions={<StandardsAction onPress={() => openStandards(navigation, node, { qualityType, config })} />}
      onPress={() => choose(node)}
    />
  );

  // An empty path has no last entry, which leads to the top level of the catalogue.
  const shown = path.at(-1)?.children ?? catalogue.top;
  const entries = shown.map((node) => ({ key: String(node.id), node }));
  // Recent choices appear just at the start, and those already in the list below are left out to
  // avoid showing them twice. `includes` compares objects, so both lists must hold the same nodes
  // of one catalogue.
  const usedElsewhere = moved ? [] : used.filter((node) => !shown.includes(node));
  // The check for a loaded page comes first: before that the records are empty as well, and a
  // pending or failed load would look like a catalogue without entries.
  const content = () => {
    if (!list.page) return <PendingView error={list.error} onRetry={list.retry} />;
    if (!entries.length) return <NoDataView />;
    return (
      <WindowList
        // A new key shows each level from its top.
        key={path.length}
        entries={entries}
        header={
          <LastUsed
            items={usedElsewhere}
            renderItem={(node) => renderItem(node, catalogue.pathOf(node).slice(0, -1))}
          />
        }
        render={({ node }) =>
          catalogue.isGroup(node) ? (
            <GroupRow name={node.name} onPress={() => setPath([...path, node])} />
          ) : (
            renderItem(node)
          )
        }
        style={styles.fill}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t('检查项')}>
      <ItemSearch {...{ catalogue, words, renderItem }} onWords={setWords}>
        <Breadcrumb path={path} onLeave={(index) => setPath(path.slice(0, index))} />
        {content()}
      </ItemSearch>
    </Page>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
});
