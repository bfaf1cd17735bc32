import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { Floor } from '#/services/api/projects';
import { getFloorsByBuilding } from '#/services/projectInfo';
import { type Building, getRoomList, getUnitsByBuildingId, type Room, type Unit } from './requests';

export interface Segment {
  id?: Id;
  /** Set when the segment has buildings. */
  buildingIds?: string | readonly Id[] | null;
}

/** What is chosen, down to the level that the user went to. */
export interface Site {
  selectedBuilding?: Building;
  selectedUnit?: Unit;
  selectedFloor?: Pick<Floor, 'id' | 'name'>;
  selectedRoom?: Pick<Room, 'id' | 'name'>;
}

/** What a building is divided into. */
export interface Levels {
  units: Unit[];
  floors: Floor[];
  rooms: Room[];
}

export const emptyLevels: Levels = { units: [], floors: [], rooms: [] };

/** The buildings of a segment; all of them without one. */
export function buildingsOf(buildings: readonly Building[], segment?: Segment | null): Building[] {
  if (!segment?.id) return [...buildings];
  if (!segment.buildingIds?.length) return [];
  return buildings.filter(({ segmentId, segmentIds }) =>
    (segmentIds ? segmentIds.split(',') : [segmentId]).some((id) => sameId(id, segment.id)),
  );
}

export const siteText = ({ selectedBuilding, selectedUnit, selectedFloor, selectedRoom }: Site): string =>
  [selectedBuilding, selectedUnit, selectedFloor, selectedRoom].flatMap((one) => (one?.id ? [one.name] : [])).join('-');

/** Keeps the levels of the buildings that were looked at. One that could not be read is asked for again. */
export class LevelCache {
  private readonly kept = new Map<string, Levels>();

  async load(building: Building | undefined): Promise<Levels> {
    if (!building?.id) return emptyLevels;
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

/** What there is to choose from beside a choice. With units, floors wait for one of them. */
export function choicesIn({ units, floors, rooms }: Levels, { selectedUnit, selectedFloor }: Site): Levels {
  const unitsOf = (floor: Floor) => rooms.filter((room) => room.unitId && sameId(room.floorId, floor.id));
  const isInUnit = (floor: Floor) => {
    const tied = unitsOf(floor);
    return !tied.length || tied.some((room) => sameId(room.unitId, selectedUnit?.id));
  };
  const fits = (id: Id | undefined, chosen?: { id: Id }) => !id || sameId(id, chosen?.id);
  return {
    units,
    floors: units.length ? (selectedUnit ? floors.filter(isInUnit) : []) : floors,
    rooms: rooms.filter((room) => fits(room.unitId, selectedUnit) && fits(room.floorId, selectedFloor)),
  };
}
