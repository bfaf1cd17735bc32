/*
 * Checks contentsOf on a small tree: without a family all items come back, while with 'wall' item
 * 22 drops out because it names no family, and 31 because only its node names one.
 */
import { contentsOf } from './catalogue';

test('at an element only the items for its family can be measured, wherever the catalogue names families', () => {
  const wall = [{ elementTypeId: 'wall' }];
  const nodes = [
    { id: 1, name: '混凝土工程' },
    { id: 2, parentId: 1, name: '墙面', hasContent: true, items: [{ id: 21, elementTypes: wall }, { id: 22 }] },
    { id: 3, parentId: 1, name: '楼板', hasContent: true, items: [{ id: 31 }], elementTypes: wall },
  ];
  const chosen = (family?: string) => contentsOf(nodes, 1, family).flatMap(({ items }) => items.map(({ id }) => id));
  expect([chosen(), chosen('wall')]).toEqual([[21, 22, 31], [21]]);
});
