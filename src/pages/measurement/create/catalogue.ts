import { type Id, sameId } from '#/core/ids';
import type { MeasurementNode } from '#/services/measurement';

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
