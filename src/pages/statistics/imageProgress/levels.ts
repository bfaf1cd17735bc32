import type { ProgressBuilding } from '#/services/statistics/imageProgress';

const FLOOR = 2.25;
/** The picture of a building has this many floors; higher ones are drawn closer together. */
const FLOORS = 32;
/** Where the first floor begins, from the foot of the picture. */
const GROUND = 39.5;

/** How high the floors that stand and all floors reach in the picture of a building. */
export function levelsOf({ total, completed }: Pick<ProgressBuilding, 'total' | 'completed'>, maxFloor: number) {
  const floor = total <= FLOORS ? FLOOR : (FLOORS / maxFloor) * (total / maxFloor) * FLOOR;
  return { completed: Math.trunc(completed * floor) + GROUND, total: Math.trunc(total * floor) + GROUND };
}
