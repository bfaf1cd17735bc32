/*
 * Checks how partsOf groups, names and orders the parts of a plan, with a table of small node
 * lists.
 */
import type { BuildingNode } from '#/services/dashboards/buildingPlans';
import { partsOf } from './nodeTree';

/**
 * Nodes share building 1 and the same pname unless `more` overrides them.
 */
const node = (id: number, pid: number | string | null, more: Partial<BuildingNode> = {}): BuildingNode => ({
  id,
  pid,
  pname: '主体工程',
  name: `节点${id}`,
  projectId: 1,
  segmentId: 1,
  buildingId: 1,
  ...more,
});

// Node 3 has the text '1' as its pid and must still join the part with the number 1.
test.each<[string, BuildingNode[], [string, number[]][]]>([
  [
    'a part names its group even if it is listed after its first node',
    [node(2, 1), node(1, null), node(3, '1')],
    [['节点1', [2, 3]]],
  ],
  ['a missing part gets its name from its nodes', [node(2, 1)], [['主体工程', [2]]]],
  ['a part without nodes stands alone', [node(1, null)], [['节点1', []]]],
  [
    'nodes of different buildings are not mixed',
    [node(2, 1), node(2, 1, { buildingId: 2 }), node(3, 1)],
    [
      ['主体工程', [2, 3]],
      ['主体工程', [2]],
    ],
  ],
])('%s', (_case, nodes, parts) => {
  // Reduces parts to names and node ids, so order counts as well.
  expect(partsOf(nodes).map((part) => [part.name, part.nodes.map(({ id }) => id)])).toEqual(parts);
});
