/*
 * Builds the concrete structure of a house from boxes: walls, columns, slabs, beams, the core with
 * its stairs, balconies and the roof. Each helper returns the elements of one floor without ids,
 * and structureOf collects them group by group, then has them numbered in one go. The helpers
 * share the bay grid and storey height of house.ts, so parts from different helpers meet only
 * while their offsets agree.
 */
import { box, type Kind, type Material, type ModelElement, numbered, type Point } from './elements';
import { bay, coreStart, depth, type House, type Level, lengthOf, levelsOf, slabThickness, storey } from './house';

const concrete = { specialty: '结构', grade: 'C35' } as const;

const kinds = {
  wall: { ...concrete, name: '外墙', category: ['wall', '墙'], family: '现浇墙', type: '外墙200' },
  column: { ...concrete, name: '框架柱', category: ['column', '柱'], family: '矩形柱', type: '600×600' },
  slab: { ...concrete, name: '楼板', category: ['slab', '板'], family: '现浇板', type: '板200' },
  roof: { ...concrete, name: '屋面板', category: ['slab', '板'], family: '现浇板', type: '屋面200' },
  balcony: { ...concrete, name: '阳台', category: ['slab', '板'], family: '悬挑板', type: '阳台1500' },
  beam: { ...concrete, name: '框架梁', category: ['beam', '梁'], family: '矩形梁', type: '300×500' },
  core: { ...concrete, name: '剪力墙', category: ['wall', '墙'], family: '现浇墙', type: '筒体250' },
  stairs: { ...concrete, name: '楼梯', category: ['stairs', '楼梯'], family: '现浇楼梯', type: '双跑' },
  parapet: { ...concrete, name: '女儿墙', category: ['wall', '墙'], family: '现浇墙', type: '女儿墙150' },
} satisfies Record<string, Kind>;

/**
 * An element before structureOf has it numbered.
 */
type Made = Omit<ModelElement, 'id'>;

/**
 * Takes any number of boxes, so that one element, such as a flight of stairs, can consist of many
 * solids.
 */
const made = (kind: Kind, level: Level, material: Material, ...boxes: [min: Point, max: Point][]): Made => ({
  ...kind,
  level: level.name,
  solids: boxes.map(([min, max]) => box(material, min, max)),
});

/**
 * Half the side of the 600 mm columns. Walls and beams stop this far from a grid line, at the face
 * of the column.
 */
const halfColumn = 0.3;

/** The low walls between the columns, the columns and the slab. */
function shell(house: House, level: Level): Made[] {
  // The floor starts on top of the slab: 0.2 to 3 on the first floor, 3.2 to 6 on the second.
  const [bottom, top] = [level.elevation + slabThickness, level.elevation + storey];
  const length = lengthOf(house);
  const wall = (from: [x: number, y: number], to: [x: number, y: number]) =>
    made(kinds.wall, level, 'concrete', [
      [...from, bottom],
      [...to, bottom + 1.2],
    ]);
  // Grid lines from 0. A side with n bays has n walls but n + 1 columns, hence the + 1 for the
  // columns below.
  const starts = (count: number) => Array.from({ length: count }, (_, index) => index * bay);
  const along = (y: number) =>
    starts(house.bays).map((x) => wall([x + halfColumn, y - 0.1], [x + bay - halfColumn, y + 0.1]));
  const across = (x: number) =>
    starts(depth / bay).map((y) => wall([x - 0.1, y + halfColumn], [x + 0.1, y + bay - halfColumn]));
  // With 3 bays this gives 4 × 3 = 12 columns, as the depth of 12 has grid lines at 0, 6 and 12.
  const columns = starts(house.bays + 1).flatMap((x) =>
    starts(depth / bay + 1).map((y) =>
      made(kinds.column, level, 'column', [
        [x - halfColumn, y - halfColumn, bottom],
        [x + halfColumn, y + halfColumn, top],
      ]),
    ),
  );
  const slab = made(kinds.slab, level, 'slab', [
    [-0.35, -0.35, level.elevation],
    [length + 0.35, depth + 0.35, bottom],
  ]);
  return [...along(0), ...along(depth), ...across(0), ...across(length), ...columns, slab];
}

function beams(house: House, level: Level): Made[] {
  const [bottom, top] = [level.elevation + storey - 0.5, level.elevation + storey];
  const beam = (min: [number, number], max: [number, number]) =>
    made(kinds.beam, level, 'beam', [
      [...min, bottom],
      [...max, top],
    ]);
  const list: Made[] = [];
  // The outer loop includes the last grid line, the inner one stops before it, because a beam
  // starts at its line and spans one bay. A house of 3 bays gets 3 × 3 beams along the street and
  // 4 × 2 across it.
  for (let y = 0; y <= depth; y += bay) {
    for (let x = 0; x < lengthOf(house); x += bay) list.push(beam([x + 0.3, y - 0.15], [x + bay - 0.3, y + 0.15]));
  }
  for (let x = 0; x <= lengthOf(house); x += bay) {
    for (let y = 0; y < depth; y += bay) list.push(beam([x - 0.15, y + 0.3], [x + 0.15, y + bay - 0.3]));
  }
  return list;
}

/** The walls of the lift shaft, and two flights of stairs with a landing. */
function core(house: House, level: Level): Made[] {
  const start = coreStart(house);
  const [bottom, top] = [level.elevation + slabThickness, level.elevation + storey];
  const wall = (min: [number, number], max: [number, number]) =>
    made(kinds.core, level, 'core', [
      [...min, bottom],
      [...max, top - 0.5],
    ]);
  const steps = 9;
  // Both flights together climb one storey: 3 / 18, about 0.167 for each step.
  const rise = storey / (2 * steps);
  const flight = (x: number, isSecond: boolean) =>
    Array.from({ length: steps }, (_, index): [Point, Point] => {
      // The second flight continues where the first ends. On the first floor it starts at 0.2 + 9
      // / 6 = 1.7 and its last step ends at 3.2, the top of the next slab.
      const height = bottom + (isSecond ? steps + index : index) * rise;
      // The second flight runs back towards the front, so its y falls as it climbs.
      const y = isSecond ? 10.4 - index * 0.28 : 7.9 + index * 0.28;
      return [
        [x, y, height],
        [x + 1.2, y + 0.28, height + rise],
      ];
    });
  // Height of the top of the landing, equal to the foot of the second flight.
  const landing = bottom + steps * rise;
  return [
    wall([start + 0.3, 7.2], [start + 2.3, 7.45]),
    wall([start + 0.3, 9.6], [start + 2.3, 9.85]),
    wall([start + 2.3, 7.2], [start + 2.55, 9.85]),
    made(kinds.stairs, level, 'slab', ...flight(start + 3, false), ...flight(start + 4.4, true), [
      [start + 3, 10.4, landing - 0.15],
      [start + 5.6, 11.8, landing],
    ]),
  ];
}

/** Balconies on the outer bays of the upper floors. */
function balconies(house: House, level: Level): Made[] {
  if (level.number === 1) return [];
  const floor = level.elevation;
  // The first and the last bay. This needs at least two bays, otherwise both balconies would fall
  // on the same spot.
  return [0, lengthOf(house) - bay].map((x) => {
    const [left, right] = [x + 0.8, x + bay - 0.8];
    // One element of four solids: the plate, which joins the slab's edge at -0.35, then the front
    // and the two sides. The sides begin behind the front at -1.6, so that they don't overlap it.
    return made(
      kinds.balcony,
      level,
      'concrete',
      [
        [left, -1.7, floor],
        [right, -0.35, floor + 0.15],
      ],
      [
        [left, -1.7, floor + 0.15],
        [right, -1.6, floor + 1.05],
      ],
      [
        [left, -1.6, floor + 0.15],
        [left + 0.1, -0.35, floor + 1.05],
      ],
      [
        [right - 0.1, -1.6, floor + 0.15],
        [right, -0.35, floor + 1.05],
      ],
    );
  });
}

function roof(house: House, level: Level): Made[] {
  const [bottom, length] = [level.elevation + storey, lengthOf(house)];
  const top = bottom + slabThickness;
  const wall = (min: [number, number], max: [number, number]) =>
    made(kinds.parapet, level, 'concrete', [
      [...min, top],
      [...max, top + 0.9],
    ]);
  const start = coreStart(house);
  // The front and back parapets run the full length and the side ones fit between them, so the
  // corners aren't doubled. The last box stands over the core, where the top stairs come out.
  return [
    made(kinds.roof, level, 'slab', [
      [-0.35, -0.35, bottom],
      [length + 0.35, depth + 0.35, top],
    ]),
    wall([-0.35, -0.35], [length + 0.35, -0.2]),
    wall([-0.35, depth + 0.2], [length + 0.35, depth + 0.35]),
    wall([-0.35, -0.2], [-0.2, depth + 0.2]),
    wall([length + 0.2, -0.2], [length + 0.35, depth + 0.2]),
    made(kinds.core, level, 'core', [
      [start, 6.2, top],
      [start + bay, depth - 0.2, top + 2.6],
    ]),
  ];
}

export function structureOf(house: House): ModelElement[] {
  const levels = levelsOf(house);
  // Undefined for a house without floors, which then gets no roof either.
  const top = levels.at(-1);
  return numbered('E', [
    ...levels.flatMap((level) => shell(house, level)),
    ...levels.flatMap((level) => beams(house, level)),
    ...levels.flatMap((level) => core(house, level)),
    ...levels.flatMap((level) => balconies(house, level)),
    ...(top ? roof(house, top) : []),
  ]);
}
