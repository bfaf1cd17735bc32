import { ancestorsOf, listToTree, type Tree, type TreeNode } from '#/core/tree';
import type { Checkpoint } from '#/services/quality/api';

/** What trees and searches read of a thing to check. */
export interface CheckpointRecord extends Pick<Checkpoint, 'id' | 'parentId' | 'name' | 'code' | 'hasContent'> {
  /** The kind of hazard that it is about. */
  type?: string;
}

export type CheckpointNode<Item extends CheckpointRecord = Checkpoint> = TreeNode<Item>;

export interface Catalogue<Item extends CheckpointRecord = Checkpoint> {
  /** Entries without a parent, groups and items alike. */
  top: readonly CheckpointNode<Item>[];
  /** Every item, however deep. */
  items: readonly CheckpointNode<Item>[];
  isGroup: (node: CheckpointNode<Item>) => boolean;
  /** The names above an entry, each followed by "/". */
  pathOf: (node: CheckpointNode<Item>) => string;
  tree: Tree<Item>;
}

const isEmptyGroup = ({ hasContent }: CheckpointRecord) => typeof hasContent === 'boolean';

/** Reads the flat list in which catalogues come. `isOtherGroup` tells of further groups that have nothing below them. */
export function readCatalogue<Item extends CheckpointRecord>(
  records: readonly Item[],
  isOtherGroup: (record: Item) => boolean = () => false,
): Catalogue<Item> {
  const tree = listToTree(records);
  const isGroup = (node: CheckpointNode<Item>) => !!node.children.length || isEmptyGroup(node) || isOtherGroup(node);
  return {
    tree,
    isGroup,
    // An entry whose group the user may not see is found by a search only.
    top: tree.treeData.filter(({ parentId }) => !parentId),
    items: [...tree.listMap.values()].filter((node) => !isGroup(node)),
    pathOf: (node) =>
      ancestorsOf(tree, node)
        .reverse()
        .map(({ name }) => `${name}/`)
        .join(''),
  };
}

/** The items whose name, code or kind holds the words. */
export const findItems = <Item extends CheckpointRecord>({ items }: Pick<Catalogue<Item>, 'items'>, words: string) =>
  items.filter(({ name, code, type }) => [name, code, type].some((text) => text?.includes(words)));
