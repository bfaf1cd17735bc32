/*
 * Lays out the pipes, ducts and distribution boxes of a house as boxes and pipes in the house's
 * own coordinates. Each floor gets the same seven elements from onLevel, shifted by its elevation,
 * and servicesOf joins the floors from the bottom up before the elements are numbered.
 */
import { box, type Kind, type ModelElement, numbered, pipe, type Solid } from './elements';
import { coreStart, depth, type House, type Level, lengthOf, levelsOf, slabThickness, storey } from './house';

const kinds = {
  water: {
    name: '给水管',
    specialty: '机电',
    category: ['pipe', '管道'],
    family: '钢塑管',
    type: 'DN50',
    system: '给水系统',
  },
  fire: {
    name: '消防管',
    specialty: '机电',
    category: ['firePipe', '消防管道'],
    family: '镀锌钢管',
    type: 'DN100',
    system: '消防系统',
  },
  air: {
    name: '风管',
    specialty: '机电',
    category: ['duct', '风管'],
    family: '矩形风管',
    type: '500×250',
    system: '通风系统',
  },
  power: {
    name: '配电箱',
    specialty: '机电',
    category: ['powerBox', '电气设备'],
    family: '配电箱',
    type: 'PZ30',
    system: '',
  },
} satisfies Record<string, Kind>;

function onLevel(house: House, level: Level): Omit<ModelElement, 'id'>[] {
  const { elevation } = level;
  const floor = elevation + slabThickness;
  // Lower edge of the horizontal runs, 2.15 on the first floor. The duct is the tallest at 0.25
  // and ends at 2.4, which keeps it clear of the beams that structure.ts hangs down to 2.5.
  const under = elevation + storey - 0.85;
  const length = lengthOf(house);
  const start = coreStart(house);
  const made = (kind: Kind, ...solids: Solid[]) => ({ ...kind, level: level.name, solids });
  // The risers span the full storey, from elevation to elevation + storey, so those of
  // neighbouring floors meet without a gap.
  return [
    made(kinds.water, pipe('water', [0.8, 4.4, under], [length - 0.8, 4.5, under + 0.1])),
    made(kinds.water, pipe('water', [start + 0.6, 6.5, elevation], [start + 0.7, 6.6, elevation + storey])),
    made(kinds.fire, pipe('fire', [0.8, 5.1, under], [length - 0.8, 5.25, under + 0.15])),
    made(kinds.fire, pipe('fire', [start + 1.2, 6.45, elevation], [start + 1.35, 6.6, elevation + storey])),
    made(kinds.air, box('air', [0.8, 2.2, under], [length - 0.8, 2.7, under + 0.25])),
    made(kinds.air, box('air', [start + 1.8, 2.7, under], [start + 2.3, depth - 1, under + 0.25])),
    made(kinds.power, box('power', [start + 2.7, 6.2, floor + 1.3], [start + 3.2, 6.4, floor + 2])),
  ];
}

/** Building services: water, fire protection, ventilation and electricity. */
export const servicesOf = (house: House): ModelElement[] =>
  numbered(
    'M',
    levelsOf(house).flatMap((level) => onLevel(house, level)),
  );
