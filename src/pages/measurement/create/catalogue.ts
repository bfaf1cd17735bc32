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

/** Everything that is checked of the works and of what belongs to them, in the order of the catalogue. */
export const contentsOf = (nodes: readonly MeasurementNode[], partialId: Id): Content[] =>
  nodes
    .filter(({ parentId }) => sameId(parentId, partialId))
    .flatMap(({ id, name, hasContent, items }) =>
      hasContent ? (items?.length ? [{ id, name, items }] : []) : contentsOf(nodes, id),
    );
