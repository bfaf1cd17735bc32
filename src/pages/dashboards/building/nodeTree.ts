import type { Id } from '#/core/ids';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';

/** A part of a building's plan, with what has to be done in it. */
export interface NodePart {
  key: string;
  /** The building, as the titles of lists have it. */
  place: string;
  name: string;
  nodes: BuildingNode[];
}

export const placeOf = ({ projectName, projectStageName, segmentName, buildingName }: BuildingNode): string =>
  [projectName, projectStageName, segmentName, buildingName].filter(Boolean).join('_');

const isTop = (pid?: Id | null) => pid === null || pid === undefined;

/** The parts in the order in which they were first met, by themselves or by one of their nodes. */
export function partsOf(nodes: readonly BuildingNode[]): NodePart[] {
  const parts = new Map<string, NodePart>();
  for (const node of nodes) {
    const top = isTop(node.pid);
    const key = `${node.buildingId} ${top ? node.id : node.pid}`;
    const part = parts.get(key) ?? { key, place: placeOf(node), name: node.pname ?? '', nodes: [] };
    parts.set(key, part);
    if (top) part.name = node.name ?? '';
    else part.nodes.push(node);
  }
  return [...parts.values()];
}
