/*
 * Checks that a late reply does not replace nodes that the user has already hidden.
 */
import '#/platform/testing/browserStorage';
import type { CheckNode } from '../treeData';
import { TreeBuilder } from './TreeBuilder';

test("what the user has hidden stays hidden when the server's trees replace those of a package", async () => {
  const floors = (): CheckNode[] => ['1层', '2层'].map((name) => ({ id: name, name, type: 'floor' }));
  let answer: (nodes: CheckNode[]) => void = () => undefined;
  const asked = new Promise<CheckNode[]>((resolve) => {
    answer = resolve;
  });
  // The constructor starts loading at once, so the request is pending while the other trees are
  // set.
  const builder = new TreeBuilder('1号楼', { treeFloorList: () => asked });
  const [first, second] = floors() as [CheckNode, CheckNode];
  builder.setTreeData({ treeFloorList: [first, second] });
  builder.setHidden([second], true);
  answer(floors());
  await asked;
  await Promise.resolve();
  const { data, hidden } = builder.getState();
  // Nodes are hidden by identity. With the server's copies in place, neither floor would count as
  // hidden.
  expect(data.treeFloorList?.filter((floor) => !hidden.has(floor))).toEqual([first]);
});
