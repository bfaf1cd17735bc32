import { type Id, sameId } from '#/core/ids';
import type { BillPlace } from '#/services/bills';
import type { Building, Room, Unit } from '#/services/buildings';
import type { Floor } from '#/services/projects/api';

export interface Segment {
  id?: Id;
  /** Undefined or empty if the segment has no buildings. A list, even an empty one, only means that there are some. */
  buildingIds?: string | readonly Id[] | null;
}

/** The chosen place, down to the level that the user has selected. */
export interface Site {
  selectedBuilding?: Building;
  selectedUnit?: Unit;
  selectedFloor?: Pick<Floor, 'id' | 'name'>;
  selectedRoom?: Pick<Room, 'id' | 'name'>;
}

/** The subdivisions of a building. */
export interface Levels {
  units: Unit[];
  floors: Floor[];
  rooms: Room[];
}

export const isInSegment = ({ segmentId, segmentIds }: Partial<Building>, wanted?: Id): boolean =>
  (segmentIds ? segmentIds.split(',') : [segmentId]).some((id) => sameId(id, wanted));

/** The buildings of a segment, or all buildings without one. */
export function buildingsOf(buildings: readonly Building[], segment?: Segment | null): Building[] {
  if (!segment?.id) return [...buildings];
  return segment.buildingIds ? buildings.filter((building) => isInSegment(building, segment.id)) : [];
}

/** The segment that contains the building. */
export const segmentWith = <Section extends { buildingIds?: string }>(segments: readonly Section[], buildingId: Id) =>
  segments.find(({ buildingIds = '' }) => buildingIds.split(',').some((id) => sameId(id.trim(), buildingId)));

const named = (id?: Id, name?: string) => (id ? { id, name: name ?? '' } : undefined);

/** Converts the place of a record. */
export const siteOf = (place: BillPlace): Site => ({
  selectedBuilding: named(place.buildingId, place.buildingName),
  selectedUnit: named(place.unitId, place.unitName),
  selectedFloor: named(place.floorId, place.floorName),
  selectedRoom: named(place.roomId, place.roomName),
});

/** Converts a place to the members of a record. */
export const placeIn = ({ selectedBuilding, selectedUnit, selectedFloor, selectedRoom }: Site): BillPlace => ({
  buildingId: selectedBuilding?.id,
  buildingName: selectedBuilding?.name,
  unitId: selectedUnit?.id,
  unitName: selectedUnit?.name,
  floorId: selectedFloor?.id,
  floorName: selectedFloor?.name,
  roomId: selectedRoom?.id,
  roomName: selectedRoom?.name,
});

export const siteText = ({ selectedBuilding, selectedUnit, selectedFloor, selectedRoom }: Site): string =>
  [selectedBuilding, selectedUnit, selectedFloor, selectedRoom].flatMap((one) => (one?.id ? [one.name] : [])).join('-');

/** The entries that match the current choice. If a building has units, floors appear only after a unit is chosen. */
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
