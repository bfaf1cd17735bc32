import '#/platform/testing/browserStorage';
import { groupFloors } from './imageProgress';

const floor = (segmentId: number, buildingId: number, floorId: number, completed = false) => ({
  segmentId,
  buildingId,
  floorId,
  completed,
});

test('floors are grouped by segment and building, whatever their order', () => {
  const segments = groupFloors([
    floor(2, 12, 121, true),
    floor(2, 3, 31),
    floor(1, 7, 71),
    floor(2, 12, 122),
    floor(2, 12, 120, true),
  ]);
  expect(
    segments.map(({ id, maxFloor, children }) => [
      id,
      maxFloor,
      children.map((building) => [
        building.id,
        building.completed,
        building.total,
        building.children.map(({ id }) => id),
      ]),
    ]),
  ).toEqual([
    [1, 1, [[7, 0, 1, [71]]]],
    [
      2,
      3,
      [
        [3, 0, 1, [31]],
        [12, 2, 3, [121, 122, 120]],
      ],
    ],
  ]);
  expect(groupFloors([])).toEqual([]);
});
