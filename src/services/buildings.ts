import type { Id } from '#/core/ids';
import { read, readList } from '#/transport/ask';

interface BuildingFloor {
  id: Id;
  name: string;
  buildingId: Id;
}

export interface Building {
  id: Id;
  name: string;
  /** Set for a part of another building. */
  parentId?: Id;
  businessTypeId?: Id;
  segmentId?: Id;
  /** The ids of all its segments, joined by commas. */
  segmentIds?: string;
  floors?: BuildingFloor[];
}

/** A section of the site. */
export interface Segment {
  id?: Id;
  name?: string;
  simpleName?: string;
  /** The organisation that builds it. */
  deptId?: Id;
  buildingIds?: string;
  buildings?: { id: Id; name: string; segmentName?: string }[];
}

export interface Unit {
  id: Id;
  name: string;
}

export interface Room {
  id: Id;
  name: string;
  unitId?: Id;
  floorId?: Id;
}

/** The path of the list. The code that stores offline copies uses it, too. */
export const buildingsPath = (projectId: Id) => `/pmbasic/projects/${projectId}/buildings`;

export const getPmbasicBuildings = (projectId: Id) =>
  readList<Building>(buildingsPath(projectId), {}, { kind: 'copyFirst' });

export const getBuilding = (projectId: Id, buildingId: Id) =>
  read<Building>(`${buildingsPath(projectId)}/${buildingId}`);

export const getMaximumSegments = (projectId: Id) =>
  readList<Segment>(`/pmbasic/projects/${projectId}/segments`, {}, { kind: 'copyFirst' });

export const getUnitsByBuildingId = (projectId: Id, buildingId: Id) =>
  readList<Unit>(`${buildingsPath(projectId)}/${buildingId}/units`, {}, { kind: 'copyFirst' });

/** All rooms of a building. The first parameter is unused, because callers of paged lists pass a page. */
export const getRoomList = (_page: number, projectId: Id, buildingId: Id) =>
  readList<Room>(`${buildingsPath(projectId)}/${buildingId}/rooms`, {}, { kind: 'copyFirst' });
