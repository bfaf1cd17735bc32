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
 * Keeps the levels of the buildings that were looked at while a panel is open. One that could not be read is asked for
 * again.
 */
export class LevelCache {
  private readonly kept = new Map<string, Levels>();

  has = (building: Building | undefined): boolean => this.kept.has(String(building?.id));

  /** Holds the page while it asks, and tells the user when something is missing. */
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
      // What was downloaded by an older client lacks them.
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
