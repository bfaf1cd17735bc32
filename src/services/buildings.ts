import type { Id } from '#/core/ids';
import { requestJSON } from './request';

export interface BuildingFloor {
  id: Id;
  name: string;
  buildingId: Id;
}

export interface Building {
  id: Id;
  name: string;
  /** Of a part of another building. */
  parentId?: Id;
  businessTypeId?: Id;
  segmentId?: Id;
  /** Ids of all its segments, joined by commas. */
  segmentIds?: string;
  floors?: BuildingFloor[];
}

/** A section of the site. */
export interface Segment {
  id?: Id;
  name?: string;
  simpleName?: string;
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

const get = <T>(path: string) => requestJSON<T>(path, { method: 'GET', useCache: true, isBasicData: true });

const buildings = (projectId: Id) => `/pmbasic/projects/${projectId}/buildings`;

export const getPmbasicBuildings = (projectId: Id) => get<Building[]>(buildings(projectId));

export const getBuilding = (projectId: Id, buildingId: Id) =>
  requestJSON<Building>(`${buildings(projectId)}/${buildingId}`, { method: 'GET' });

export const getMaximumSegments = (projectId: Id) => get<Segment[]>(`/pmbasic/projects/${projectId}/segments`);

export const getUnitsByBuildingId = (projectId: Id, buildingId: Id) =>
  get<Unit[]>(`${buildings(projectId)}/${buildingId}/units`);

/** All rooms of a building; callers of paged lists give a page first. */
export const getRoomList = (_page: number, projectId: Id, buildingId: Id) =>
  get<Room[]>(`${buildings(projectId)}/${buildingId}/rooms`);
