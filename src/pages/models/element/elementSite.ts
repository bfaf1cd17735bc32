import { useRef } from 'react';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { BillPlace } from '#/services/bills';
import { getRoomList, getUnitsByBuildingId, type Room, type Unit } from '#/services/buildings';
import { floorMappingsJobsResult } from '#/services/models';
import { getFloorsByBuilding } from '#/services/projects';
import { requireData } from '#/transport/request';
import { roomOf, type Selection } from './place';

/** The parts of a building as the project names them, and its floors as the model names them. */
interface BuildingParts {
  units: readonly Unit[];
  floors: readonly { id: Id; name: string }[];
  rooms: readonly Room[];
  modelFloors: readonly { modelFloor?: string; projectFloorId: Id }[];
}

/** Returns an empty list if the request fails, because the user can still choose by hand. */
const listOf = async <T>(request: Promise<T[] | null | undefined>): Promise<T[]> => {
  try {
    return (await request) ?? [];
  } catch (error) {
    logError('parts of a building', error);
    return [];
  }
};

const loadParts = async (versionId: Id, buildingId: Id): Promise<BuildingParts> => {
  const projectId = storage.loadProject();
  const [units, floors, rooms, mappings] = await Promise.all([
    listOf(getUnitsByBuildingId(projectId, buildingId)),
    listOf(getFloorsByBuilding(buildingId).then(requireData)),
    listOf(getRoomList(0, projectId, buildingId)),
    listOf(floorMappingsJobsResult(projectId, versionId, buildingId)),
  ]);
  return { units, floors, rooms, modelFloors: mappings.flatMap(({ floorMappings = [] }) => floorMappings) };
};

/** Models write "301室" where the project says "301". */
const plain = (name = '') => name.trim().replace(/室$/, '');

/** Finds the place of an element in its building by the names in the model. */
const siteOfElement = (
  { units, floors, rooms, modelFloors }: BuildingParts,
  levelName?: string,
  roomName?: string,
): BillPlace => {
  const mapped = modelFloors.find(({ modelFloor }) => modelFloor === levelName)?.projectFloorId;
  const floor = floors.find(({ id, name }) => (mapped ? sameId(id, mapped) : name === levelName));
  const room = floor && rooms.find((one) => sameId(one.floorId, floor.id) && plain(one.name) === plain(roomName));
  const unit = units.find(({ id }) => sameId(id, room?.unitId));
  return {
    unitId: unit?.id,
    unitName: unit?.name,
    floorId: floor?.id,
    floorName: floor?.name,
    roomId: room?.id,
    roomName: room?.name,
  };
};

/** Milliseconds to wait for the parts of a building. The user can also choose the place by hand. */
const MAX_WAIT = 1000;
const nothing: BuildingParts = { units: [], floors: [], rooms: [], modelFloors: [] };

/** Finds the place of a chosen element in its building. */
export function useElementSite(versionId?: Id, buildingId?: Id | null) {
  const parts = useRef<Promise<BuildingParts>>(undefined);
  /** Starts loading at the first touch, so that the user rarely has to wait for it. */
  const prepare = () => {
    if (versionId && buildingId) parts.current ??= loadParts(versionId, buildingId);
  };
  const find = async (selection: Selection): Promise<BillPlace> => {
    prepare();
    const late = new Promise<BuildingParts>((resolve) => setTimeout(resolve, MAX_WAIT, nothing));
    const known = parts.current && selection.levelName ? await Promise.race([parts.current, late]) : nothing;
    return siteOfElement(known, selection.levelName, roomOf(selection));
  };
  return { prepare, find };
}
