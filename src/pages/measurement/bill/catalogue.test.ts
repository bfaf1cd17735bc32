/*
 * Checks that the flat list of catalogue nodes is narrowed to one element family, and that the
 * items of a bill are hung below the right works.
 */
import { contentsOf, itemTreeOf } from './catalogue';

test('for an element, only the items for its family are offered if the catalogue names families', () => {
  const wall = [{ elementTypeId: 'wall' }];
  const nodes = [
    { id: 1, name: '混凝土工程' },
    { id: 2, parentId: 1, name: '墙面', hasContent: true, items: [{ id: 21, elementTypes: wall }, { id: 22 }] },
    { id: 3, parentId: 1, name: '楼板', hasContent: true, items: [{ id: 31 }], elementTypes: wall },
  ];
  const chosen = (family?: string) => contentsOf(nodes, 1, family).flatMap(({ items }) => items.map(({ id }) => id));
  // Item 31 is left out although its node names the family: `fits` looks only at the items
  // themselves, and one without `elementTypes` never fits.
  expect([chosen(), chosen('wall')]).toEqual([[21, 22, 31], [21]]);
});

test('the items of a bill are listed below its own works, even if other works have the same items', () => {
  const items = [{ id: 1 }];
  const nodes = [
    { id: 10, name: '混凝土工程' },
    { id: 11, parentId: 10, name: '墙面', hasContent: true, items },
    { id: 12, parentId: 10, name: '楼板', hasContent: true, items: [{ id: 2 }] },
    { id: 20, name: '抹灰工程' },
    { id: 21, parentId: 20, name: '内墙', hasContent: true, items },
  ];
  const bill = { partialId: 10, partialName: '混凝土工程', items: [{ itemId: 1 }, { itemId: 9 }] };
  const parents = itemTreeOf(bill, nodes).map(({ id, parentId }) => [id, parentId]);
  // Item 1 finds 11, not 21, because the search begins at 10. Work 12 has no measured item.
  expect(parents).toEqual([
    [10, undefined],
    [11, 10],
    [1, 11],
    [9, undefined],
  ]);
  expect(itemTreeOf(bill, [])).toHaveLength(2);
});
