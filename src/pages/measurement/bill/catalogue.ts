import { type Id, sameId } from '#/core/ids';
import type { MeasurementInfo, MeasurementNode } from '#/services/measurement';

export interface ChosenItem {
  id: Id;
  name?: string;
}

/** What is checked of some works, with the items that are measured there. */
export interface Content {
  id: Id;
  name?: string;
  items: ChosenItem[];
}

/**
 * Everything that is checked of the works and of what belongs to them, in the order of the catalogue. With the family
 * of an element only the items that are measured there.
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

/** The items of a bill below the works that they belong to, as a flat tree. Those that the catalogue has lost stand alone. */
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
