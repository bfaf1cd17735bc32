import type { Id } from '#/core/ids';
import type { BuildingNode } from '#/services/dashboards/buildingPlans';

/** A part of a building's plan, with its nodes. */
export interface NodePart {
  key: string;
  /** The place of the building, as in the titles of lists. */
  place: string;
  name: string;
  nodes: BuildingNode[];
}

export const placeOf = ({ projectName, projectStageName, segmentName, buildingName }: BuildingNode): string =>
  [projectName, projectStageName, segmentName, buildingName].filter(Boolean).join('_');

const isTop = (pid?: Id | null) => pid === null || pid === undefined;

/** Groups the nodes by the parts of their plans, in the order in which the parts first occur. */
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
