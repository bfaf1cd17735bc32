import { ancestorsOf, listToTree, type Tree, type TreeNode } from '#/core/tree';
import type { Checkpoint } from '#/services/quality/api';

/** The members of a checkpoint that trees and searches use. */
export interface CheckpointRecord extends Pick<Checkpoint, 'id' | 'parentId' | 'name' | 'code' | 'hasContent'> {
  /** The type of hazard that the checkpoint covers. */
  type?: string;
}

export type CheckpointNode<Item extends CheckpointRecord = Checkpoint> = TreeNode<Item>;

export interface Catalogue<Item extends CheckpointRecord = Checkpoint> {
  /** Entries without a parent: groups and items. */
  top: readonly CheckpointNode<Item>[];
  /** All items, at any level. */
  items: readonly CheckpointNode<Item>[];
  isGroup: (node: CheckpointNode<Item>) => boolean;
  /** The names of an entry's groups, each followed by "/". */
  pathOf: (node: CheckpointNode<Item>) => string;
  tree: Tree<Item>;
}

const isEmptyGroup = ({ hasContent }: CheckpointRecord) => typeof hasContent === 'boolean';

/** Builds a catalogue from the server's flat list. `isOtherGroup` recognises further groups that have no children. */
export function readCatalogue<Item extends CheckpointRecord>(
  records: readonly Item[],
  isOtherGroup: (record: Item) => boolean = () => false,
): Catalogue<Item> {
  const tree = listToTree(records);
  const isGroup = (node: CheckpointNode<Item>) => !!node.children.length || isEmptyGroup(node) || isOtherGroup(node);
  return {
    tree,
    isGroup,
    // If the user may not see the group of an entry, only a search finds the entry.
    top: tree.treeData.filter(({ parentId }) => !parentId),
    items: [...tree.listMap.values()].filter((node) => !isGroup(node)),
    pathOf: (node) =>
      ancestorsOf(tree, node)
        .reverse()
        .map(({ name }) => `${name}/`)
        .join(''),
  };
}

/** The items whose name, code or type contains the words. */
export const findItems = <Item extends CheckpointRecord>({ items }: Pick<Catalogue<Item>, 'items'>, words: string) =>
  items.filter(({ name, code, type }) => [name, code, type].some((text) => text?.includes(words)));
