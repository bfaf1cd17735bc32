import type { MaybeNavigator } from '#/core/session';
import type { TreeNode } from '#/core/tree';
import { TreeSelectItemView } from '#/widgets/trees/TreeSelectItemView';
import { ModuleTreeSelectView } from './ModuleTreeSelectView';
import type { TreeConfig, TreeEntry } from './treeActions';

interface Props {
  config: Partial<TreeConfig>;
  /** Hears what is chosen at the start, and every change. */
  onItemSelected?: (chosen: TreeEntry[]) => void;
  navigation?: MaybeNavigator;
}

const withoutChildren = ({ children: _children, ...entry }: TreeNode<TreeEntry>): TreeEntry => entry;

/** A tree of any records, from which the user chooses one or several. */
export default function TreeDataSelectView({ config, onItemSelected, navigation }: Props) {
  const tell = (chosen: TreeNode<TreeEntry>[]) => onItemSelected?.(chosen.map(withoutChildren));
  return (
    <ModuleTreeSelectView
      navigation={navigation}
      config={{ moduleDataKey: 'TreeDataSelectPage', search: true, ...config, title: undefined }}
      hasConfirmButton={false}
      renderItem={(props) => <TreeSelectItemView {...props} />}
      onLoaded={tell}
      onItemSelected={tell}
    />
  );
}
