import { type Id, sameId } from '#/core/ids';
import type { MeasurementInfo, MeasurementNode } from '#/services/measurement';

export interface ChosenItem {
  id: Id;
  name?: string;
}

/** A part of the works, with the items that can be measured. */
export interface Content {
  id: Id;
  name?: string;
  items: ChosenItem[];
}

/**
 * All parts below the given works, in the order of the catalogue. With the family of an element, only the items for
 * that family.
 */
export const contentsOf = (nodes: readonly MeasurementNode[], partialId: Id, elementTypeId?: Id): Content[] => {
  const fits = ({ elementTypes }: Pick<MeasurementNode, 'elementTypes'>) =>
    !elementTypeId || elementTypes?.some((type) => sameId(type.elementTypeId, elementTypeId));
  const below = (parent: Id): Content[] =>
    nodes
      .filter((node) => sameId(node.parentId, parent))
      .flatMap(({ hasContent, ...node }) => {
        if (!hasContent) return below(node.id);
        const items = node.items?.filter(fits) ?? [];
        return items.length ? [{ id: node.id, name: node.name, items }] : [];
      });
  return below(partialId);
};

/** The items of a bill below their works, as a flat tree. Items that are no longer in the catalogue have no parent. */
export const itemTreeOf = (
  { partialId = '', partialName, items = [] }: Partial<MeasurementInfo>,
  nodes: readonly MeasurementNode[],
): { id: Id; name?: string; parentId?: Id }[] => {
  const contents = contentsOf(nodes, partialId);
  const contentOf = (itemId: Id) => contents.find((one) => one.items.some(({ id }) => sameId(id, itemId)));
  const measured = items.map(({ itemId, itemName }) => ({
    id: itemId,
    name: itemName,
    parentId: contentOf(itemId)?.id,
  }));
  const works = contents
    .filter(({ id }) => measured.some(({ parentId }) => parentId === id))
    .map(({ id, name }) => ({ id, name, parentId: partialId }));
  return [...(works.length ? [{ id: partialId, name: partialName }] : []), ...works, ...measured];
};
