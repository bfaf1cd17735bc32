import { useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { listToTree, type TreeNode, type TreeRow, treeExpand, treeToFlatList } from '#/core/tree';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import type { Dot } from './kinds';

/** The subject of marks on a drawing, such as a measured item, or a group of subjects. */
interface Subject {
  id: Id;
  name?: string;
  parentId?: Id;
}

const treeOf = (subjects: readonly Subject[]) => {
  const tree = listToTree(subjects);
  return treeExpand(tree, ...tree.listMap.values());
};

/** Indents the name by its level in the tree. */
const indented = ({ node, level }: TreeRow<Subject>) => `${'\u3000'.repeat(level)}${node.name ?? ''}`;

const covers = ({ id, children }: TreeNode<Subject>, dot: Dot): boolean =>
  sameId(id, dot.itemId) || children.some((child) => covers(child, dot));

/** Lets the user filter the marks by subject. The opener of the page provides the subjects together with the marks. */
export function useMarkFilter(onChange: () => void) {
  const [tree, setTree] = useState(() => treeOf([]));
  const chosen = useRef<readonly TreeRow<Subject>[]>([]);
  const rows = treeToFlatList(tree);
  const choose = () =>
    SelectActionSheet.showMultiSelect(
      t('筛选'),
      rows,
      [...chosen.current],
      (ticked) => {
        chosen.current = ticked;
        onChange();
      },
      (one, other) => sameId(one.node.id, other.node.id),
      indented,
    );
  return {
    learn: (list: readonly unknown[] = []) => setTree(treeOf(list as Subject[])),
    keep: (dots: Dot[]) =>
      chosen.current.length ? dots.filter((dot) => chosen.current.some(({ node }) => covers(node, dot))) : dots,
    /** Undefined if there are fewer than two subjects to choose from. */
    choose: rows.filter(({ node }) => !node.children.length).length > 1 ? choose : undefined,
  };
}
