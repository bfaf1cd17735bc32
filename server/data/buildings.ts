import { projects } from './projects';

interface Room {
  id: number;
  name: string;
  unitId: number;
  floorId: number;
}

export interface Floor {
  id: number;
  code: string;
  name: string;
  buildingId: number;
}

export interface Building {
  id: number;
  projectId: string;
  code: string;
  name: string;
  /** The building's section of the site. `segmentIds` lists all of them as text. */
  segmentId: number;
  segmentIds: string;
  businessTypeId: number;
  floors: Floor[];
  units: { id: number; name: string }[];
  rooms: Room[];
}

export interface Segment {
  id: number;
  projectId: string;
  name: string;
  simpleName: string;
  buildingIds: string;
}

const floorsOfBuilding = 6;

/** A building with two units and one room for each unit on every floor. */
function building(projectId: string, id: number, number: number, segmentId: number): Building {
  const floors = Array.from({ length: floorsOfBuilding }, (_, index) => ({
    id: id * 10 + index + 1,
    code: `${index + 1}F`,
    name: `${index + 1}层`,
    buildingId: id,
  }));
  const units = [1, 2].map((unit) => ({ id: id * 10 + unit, name: `${unit}单元` }));
  const rooms = floors.flatMap((floor, level) =>
    units.map((unit, index) => ({
      id: id * 1000 + (level + 1) * 100 + index + 1,
      name: `${level + 1}0${index + 1}`,
      unitId: unit.id,
      floorId: floor.id,
    })),
  );
  return {
    id,
    projectId,
    code: `0${number}`,
    name: `${number}号楼`,
    segmentId,
    segmentIds: String(segmentId),
    businessTypeId: 1,
    floors,
    units,
    rooms,
  };
}

/** The first project has the smallest ids. Those of the others follow from their position in the list. */
const idsOf = (index: number) => ({ segment: index * 100 + 1, building: index * 100 + 11 });

export const buildings = (startedAt: number): Building[] =>
  projects(startedAt).flatMap(({ id }, index) => {
    const first = idsOf(index);
    return [
      building(id, first.building, 1, first.segment),
      building(id, first.building + 1, 2, first.segment),
      building(id, first.building + 2, 3, first.segment + 1),
    ];
  });

export const segments = (startedAt: number): Segment[] =>
  projects(startedAt).flatMap(({ id: projectId }, index) => {
    const { segment, building: first } = idsOf(index);
    return [
      { id: segment, projectId, name: '一标段', simpleName: '一标', buildingIds: `${first},${first + 1}` },
      { id: segment + 1, projectId, name: '二标段', simpleName: '二标', buildingIds: String(first + 2) },
    ];
  });
