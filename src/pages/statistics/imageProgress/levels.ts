import type { ProgressBuilding } from '#/services/statistics/imageProgress';

const FLOOR = 2.25;
/** The number of floors in the picture of a building. Higher buildings have lower floors. */
const FLOORS = 32;
/** The height at which the first floor begins in the picture. */
const GROUND = 39.5;

/** The height of the completed floors and of all floors in the picture of a building. */
export function levelsOf({ total, completed }: Pick<ProgressBuilding, 'total' | 'completed'>, maxFloor: number) {
  const floor = total <= FLOORS ? FLOOR : (FLOORS / maxFloor) * (total / maxFloor) * FLOOR;
  return { completed: Math.trunc(completed * floor) + GROUND, total: Math.trunc(total * floor) + GROUND };
}
