import { useStore } from 'react-redux';
import type { MaybeNavigator } from '#/core/session';
import type { AppState } from '#/core/state';
import { nodeId, type TreeNode } from '#/core/tree';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import { ModuleTreeSelectView } from './ModuleTreeSelectView';
import type { TreeConfig, TreeEntry, TreeRecord } from './treeActions';

interface Props {
  config: Partial<TreeConfig>;
  /** Hears what is chosen at the start, and every change. */
  onItemSelected?: (chosen: TreeEntry[]) => void;
  /** Follows what the user himself chooses. */
  onPick?: () => void;
  /** Tells what is chosen as it stands in the tree, with its state and all below it. */
  asNodes?: boolean;
  navigation?: MaybeNavigator;
}

const withoutChildren = ({ children: _children, ...entry }: TreeNode<TreeEntry>): TreeEntry => entry;

/** A tree of any records, from which the user chooses one or several. */
export default function TreeDataSelectView({ config, onItemSelected, onPick, asNodes, navigation }: Props) {
  const { moduleDataKey = 'TreeDataSelectPage' } = config;
  const store = useStore<AppState>();
  const inTree = (node: TreeNode<TreeEntry>): TreeEntry => {
    const tree = store.getState().moduleDataReducer.data[moduleDataKey] as TreeRecord | undefined;
    return { ...node, selected: true, expand: Boolean(tree?.open.has(nodeId(tree, node))) };
  };
  const tell = (chosen: TreeNode<TreeEntry>[]) => onItemSelected?.(chosen.map(asNodes ? inTree : withoutChildren));
  return (
    <ModuleTreeSelectView
      navigation={navigation}
      config={{ search: true, ...config, moduleDataKey, title: undefined }}
      hasConfirmButton={false}
      renderItem={(props) => <TreeSelectItemView {...props} />}
      onLoaded={tell}
      onItemSelected={(chosen) => {
        tell(chosen);
        onPick?.();
      }}
    />
  );
}
