import { useStore } from 'react-redux';
import type { MaybeNavigator } from '#/core/session';
import type { AppState } from '#/core/state';
import { nodeId, type TreeNode } from '#/core/tree';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import { ModuleTreeSelectView } from './ModuleTreeSelectView';
import type { TreeConfig, TreeEntry, TreeRecord } from './treeActions';

interface Props {
  config: Partial<TreeConfig>;
  /** Called with the initial choice and after every change. */
  onItemSelected?: (chosen: TreeEntry[]) => void;
  /** Called only after a choice by the user. */
  onPick?: () => void;
  /** Passes the chosen entries as nodes of the tree, with their state and children. */
  asNodes?: boolean;
  navigation?: MaybeNavigator;
}

const withoutChildren = ({ children: _children, ...entry }: TreeNode<TreeEntry>): TreeEntry => entry;

/** A tree of any records from which the user chooses one or several. */
export default function TreeDataSelectView({ config, onItemSelected, onPick, asNodes, navigation }: Props) {
  const { moduleDataKey = 'TreeDataSelectPage' } = config;
  const store = useStore<AppState>();
  const inTree = (node: TreeNode<TreeEntry>): TreeEntry => {
    const tree = store.getState().moduleDataReducer.data[moduleDataKey] as TreeRecord | undefined;
    return { ...node, selected: true, expand: Boolean(tree?.open.has(nodeId(tree, node))) };
  };
  const report = (chosen: TreeNode<TreeEntry>[]) => onItemSelected?.(chosen.map(asNodes ? inTree : withoutChildren));
  return (
    <ModuleTreeSelectView
      navigation={navigation}
      config={{ search: true, ...config, moduleDataKey, title: undefined }}
      hasConfirmButton={false}
      renderItem={(props) => <TreeSelectItemView {...props} />}
      onLoaded={report}
      onItemSelected={(chosen) => {
        report(chosen);
        onPick?.();
      }}
    />
  );
}
