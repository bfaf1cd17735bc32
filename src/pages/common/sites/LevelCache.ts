import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { getFloorsByBuilding } from '#/services/projectInfo';
import type { Levels } from './levels';
import { type Building, getRoomList, getUnitsByBuildingId } from './requests';

/** Keeps the levels of the buildings that were looked at. One that could not be read is asked for again. */
export class LevelCache {
  private readonly kept = new Map<string, Levels>();

  async load(building: Building | undefined): Promise<Levels> {
    if (!building?.id) return { units: [], floors: [], rooms: [] };
    const known = this.kept.get(String(building.id));
    if (known) return known;
    const projectId = storage.loadProject();
    const requests = [
      getUnitsByBuildingId(projectId, building.id),
      getFloorsByBuilding(building.id),
      getRoomList(0, projectId, building.id),
    ] as const;
    const [units, floors, rooms] = await Promise.allSettled(requests);
    const failed = [units, floors, rooms].filter((result) => result.status === 'rejected');
    for (const { reason } of failed) logError('levels of a building', reason);
    const levels = { units: dataOf(units), floors: dataOf(floors), rooms: dataOf(rooms) };
    if (!failed.length) this.kept.set(String(building.id), levels);
    return levels;
  }
}

const dataOf = <T>(result: PromiseSettledResult<{ data: T[] } | null | undefined>): T[] =>
  (result.status === 'fulfilled' && result.value?.data) || [];
