/*
 * Builds the windows, inner walls and doors of a house out of boxes, one level after another.
 * `onLevel` derives all positions from the grid of the house and has `glazing` assemble each
 * window. Ids are assigned last, over all levels together, so adding or moving an element
 * renumbers those after it.
 */
import { box, type Kind, type ModelElement, numbered, type Point, type Solid } from './elements';
import { bay, coreStart, depth, type House, type Level, lengthOf, levelsOf, slabThickness, storey } from './house';

const kinds = {
  window: { name: '外窗', specialty: '建筑', category: ['window', '窗'], family: '推拉窗', type: 'C5413' },
  partition: { name: '内隔墙', specialty: '建筑', category: ['partition', '隔墙'], family: '砌块墙', type: '隔墙100' },
  door: { name: '入户门', specialty: '建筑', category: ['door', '门'], family: '平开门', type: 'M1021' },
} satisfies Record<string, Kind>;

/** A window frame with a post in the middle, and its glass. */
function glazing(from: [x: number, y: number], isAlong: boolean, length: number, bottom: number, top: number): Solid[] {
  // `start` and `end` run along the wall, and `half` is half the thickness across it. `isAlong`
  // picks x or y as the direction of the wall.
  const part = (start: number, end: number, low: number, high: number, half: number): [Point, Point] => {
    const [x, y] = from;
    return isAlong
      ? [
          [x + start, y - half, low],
          [x + end, y + half, high],
        ]
      : [
          [x - half, y + start, low],
          [x + half, y + end, high],
        ];
  };
  // The posts fit between the two rails. With a length of 3, they start at 0, 1.46 and 2.92, each
  // 0.08 wide.
  const bars = [
    part(0, length, bottom, bottom + 0.08, 0.05),
    part(0, length, top - 0.08, top, 0.05),
    ...[0, (length - 0.08) / 2, length - 0.08].map((at) => part(at, at + 0.08, bottom + 0.08, top - 0.08, 0.05)),
  ];
  // A single pane runs through the middle post. It is thinner than the frame, 0.04 against 0.1, so
  // the post encloses it.
  return [
    ...bars.map(([min, max]) => box('frame', min, max)),
    box('glass', ...part(0.08, length - 0.08, bottom + 0.08, top - 0.08, 0.02)),
  ];
}

function onLevel(house: House, level: Level): Omit<ModelElement, 'id'>[] {
  const { name, elevation } = level;
  const floor = elevation + slabThickness;
  const ceiling = elevation + storey - 0.5;
  const length = lengthOf(house);
  const start = coreStart(house);
  const window = (from: [number, number], isAlong: boolean) => ({
    ...kinds.window,
    level: name,
    solids: glazing(from, isAlong, bay - 0.6, floor + 1.2, ceiling),
  });
  // Each window is 0.6 narrower than its bay and starts 0.3 into it, which leaves 0.3 on both
  // sides.
  const windows = [0, depth].flatMap((y) =>
    Array.from({ length: house.bays }, (_, index) => window([index * bay + 0.3, y], true)),
  );
  // Two windows on each short side, one per bay of depth from y = 0.
  const ends = [0, length].flatMap((x) => [0, bay].map((y) => window([x, y + 0.3], false)));
  const wall = (min: [number, number], max: [number, number]) => ({
    ...kinds.partition,
    level: name,
    solids: [box('brick', [...min, floor], [...max, ceiling])],
  });
  // The gap from 2.4 to 3.4 is the doorway, and `doors` below uses the same numbers.
  const walls = [start, start + bay].flatMap((x) => [
    wall([x - 0.1, 0.3], [x + 0.1, 2.4]),
    wall([x - 0.1, 3.4], [x + 0.1, bay - 0.3]),
    wall([x - 0.1, bay + 0.3], [x + 0.1, depth - 0.3]),
  ]);
  // These walls stop 1.4 short of the cross walls, which leaves a passage between the rooms.
  const rooms = [
    wall([0.1, bay - 0.1], [start - 1.4, bay + 0.1]),
    wall([start + bay + 1.4, bay - 0.1], [length - 0.1, bay + 0.1]),
  ];
  const doors = [start, start + bay].map((x) => ({
    ...kinds.door,
    level: name,
    solids: [box('door', [x - 0.04, 2.4, floor], [x + 0.04, 3.4, floor + 2.1])],
  }));
  // This order determines the numbering within a level.
  return [...windows, ...ends, ...walls, ...rooms, ...doors];
}

/** Windows, doors and inner walls. */
export const fittingsOf = (house: House): ModelElement[] =>
  numbered(
    'J',
    levelsOf(house).flatMap((level) => onLevel(house, level)),
  );
