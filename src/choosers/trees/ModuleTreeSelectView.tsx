import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import type { AppDispatch, AppState } from '#/core/state';
import { color, inColumn } from '#/core/tokens';
import { nodeId, type TreeNode, type TreeRow } from '#/core/tree';
import { PendingView } from '#/transport/network/PendingView';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchField } from '#/widgets/search/SearchField';
import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import { type TreeItemProps, TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import { StandardsLink } from './StandardsLink';
import {
  expandDataItem,
  loadData,
  searchDataItem,
  type TreeConfig,
  type TreeEntry,
  type TreeRecord,
} from './treeActions';

type Node = TreeNode<TreeEntry>;

interface Props {
  config: TreeConfig;
  /** Called with all chosen entries. `more` is true if the user has not confirmed them yet. */
  onItemSelected?: (chosen: Node[], more?: boolean) => void;
  /** Called with the entries that are chosen at first, if the tree contains them. */
  onLoaded?: (chosen: Node[]) => void;
  navigation?: MaybeNavigator;
  /**
   * Shows a confirm button below the tree if several entries can be chosen. Pages with a confirm button in their header
   * leave it out.
   */
  hasConfirmButton?: boolean;
  /** Whether an entry can be chosen, instead of the rules in `config`. The others only open and close. */
  canChoose?: (node: Node) => boolean;
  /** Renders a row, instead of the default with its link to the standards of a check. */
  renderItem?: (props: TreeItemProps<Node>) => ReactNode;
}

const INDENT = 16;

/** Lets the user choose from a tree, which is stored in the shared state. */
export function ModuleTreeSelectView({ config, onItemSelected, onLoaded, ...props }: Props) {
  const { navigation, hasConfirmButton, canChoose, renderItem } = props;
  const { moduleDataKey, multiple, canSelectRoot, onlyLeafCheck } = config;
  const dispatch = useDispatch<AppDispatch>();
  const kept = useSelector((state: AppState) => state.moduleDataReducer.data[moduleDataKey]) as TreeRecord | undefined;
  const error = useSelector((state: AppState) => state.moduleDataReducer.error[moduleDataKey]);
  const [chosen, setChosen] = useState<Node[]>();
  const [keywords, setKeywords] = useState('');

  // biome-ignore lint/correctness/useExhaustiveDependencies: uses the settings with which the picker was opened
  const load = useCallback(() => {
    const begin = (found: Node[]) => {
      setChosen(found);
      onLoaded?.(found);
    };
    void dispatch(loadData(config, begin));
  }, [dispatch, moduleDataKey]);
  useEffect(load, [load]);

  // Another picker may have stored its tree under the same key.
  const tree = chosen && kept?.listMap ? kept : undefined;
  const entries = useMemo(() => tree?.items.map((row) => ({ ...row, key: nodeId(tree, row.node) })), [tree]);
  const chosenIds = useMemo(() => new Set(tree && chosen?.map((node) => nodeId(tree, node))), [tree, chosen]);

  if (error || !tree || !entries || !chosen) return <PendingView error={error} onRetry={load} />;

  const search = (text: string) => {
    setKeywords(text);
    dispatch(searchDataItem(tree, text, config));
  };
  const toggle = ({ node, open }: TreeRow<TreeEntry>) => dispatch(expandDataItem(tree, node, config, !open));
  const change = (nodes: Node[]) => {
    setChosen(nodes);
    onItemSelected?.(nodes, multiple);
  };
  const onlyOpens = ({ node, level }: TreeRow<TreeEntry>) =>
    canChoose ? !canChoose(node) : node.children.length > 0 && (onlyLeafCheck || (level === 0 && !canSelectRoot));
  const choose = (row: TreeRow<TreeEntry>) => {
    const { node } = row;
    if (onlyOpens(row)) toggle(row);
    else if (!multiple) change([node]);
    else if (chosenIds.has(nodeId(tree, node))) remove(node);
    else change([...chosen, node]);
  };
  const remove = (node: Node) => change(chosen.filter((one) => nodeId(tree, one) !== nodeId(tree, node)));

  const render = (row: TreeRow<TreeEntry> & { key: string }) => {
    const { node, level, open } = row;
    const item: TreeItemProps<Node> = {
      nodeItem: node,
      expand: open,
      expandable: node.children.length > 0,
      selected: chosenIds.has(row.key),
      hasBox: multiple && !onlyOpens(row),
      keywords,
      onExpand: () => toggle(row),
      onCollapse: () => toggle(row),
      onItemClick: () => choose(row),
      itemStyle: { paddingLeft: level * INDENT },
    };
    if (renderItem) return renderItem(item);
    return <TreeSelectItemView {...item} accessory={<StandardsLink node={node} navigation={navigation} />} />;
  };

  return (
    <View style={styles.view}>
      {config.search && (
        <SearchField
          value={keywords}
          placeholder={config.searchPlaceholder}
          onChangeText={search}
          style={styles.search}
        />
      )}
      {!!config.title && <AppText style={styles.title}>{config.title}</AppText>}
      {multiple && <DeletableTagsView dataList={chosen} getText={({ name }) => name ?? ''} onDelete={remove} />}
      {entries.length ? (
        <WindowList entries={entries} render={render} style={styles.list} />
      ) : (
        <NoDataView text={keywords ? t('很抱歉，没有找到相关的内容') : undefined} />
      )}
      {multiple && hasConfirmButton !== false && (
        <View style={styles.foot}>
          <ActionButton text={t('确定')} isDisabled={() => false} onPress={() => onItemSelected?.(chosen)} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, ...inColumn.form, backgroundColor: color.white },
  search: { marginHorizontal: 16, marginVertical: 10 },
  title: { paddingHorizontal: 16, paddingVertical: 8 },
  list: { flex: 1 },
  foot: { padding: 12 },
});
