import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { type Building, getRoomList, getUnitsByBuildingId } from '#/services/buildings';
import { getFloorsByBuilding } from '#/services/projects';
import { reachesServer } from '#/transport/network/connection';
import { requireList } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';
import type { Levels } from './levels';

/**
 * Caches the levels of buildings while a panel is open. Incomplete results are not cached, so they are requested again.
 */
export class LevelCache {
  private readonly kept = new Map<string, Levels>();

  has = (building: Building | undefined): boolean => this.kept.has(String(building?.id));

  /** Blocks the page during the request, and tells the user if something is missing. */
  async load(building: Building | undefined): Promise<Levels> {
    if (!building?.id) return { units: [], floors: [], rooms: [] };
    const known = this.kept.get(String(building.id));
    if (known) return known;
    Toast.loading();
    const projectId = storage.loadProject();
    const requests = [
      getUnitsByBuildingId(projectId, building.id),
      getFloorsByBuilding(building.id).then(requireList),
      getRoomList(0, projectId, building.id),
    ] as const;
    const [units, floors, rooms] = await Promise.allSettled(requests);
    const levels = { units: dataOf(units), floors: dataOf(floors), rooms: dataOf(rooms) };
    const failed = [units, floors, rooms].filter((result) => result.status === 'rejected' || !result.value);
    if (failed.length && !reachesServer()) {
      // Downloads by older versions of the client do not contain the levels.
      Toast.info(t('该单体的楼层未下载，请在现场情况描述中注明'));
    } else if (failed.length) {
      logError('levels of a building', failed);
      Toast.fail(t('加载失败'));
    } else {
      Toast.hide();
      this.kept.set(String(building.id), levels);
    }
    return levels;
  }
}

const dataOf = <T>(result: PromiseSettledResult<T[]>): T[] => (result.status === 'fulfilled' && result.value) || [];
