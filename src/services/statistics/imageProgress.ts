import { formatUnixtimestampSimple } from '#/core/constants';
import type { Id } from '#/core/ids';
import { readList, send } from '#/transport/ask';

/** A floor in the server's list, and whether it is completed. */
interface FloorRecord {
  floorId: Id;
  floorName?: string;
  buildingId: Id;
  buildingName?: string;
  segmentId: Id;
  segmentName?: string;
  completed?: boolean;
  createTime?: number;
}

export interface ProgressFloor extends FloorRecord {
  id: Id;
  /** Its building. */
  pid: Id;
  /** The day of its completion. */
  createTimeShow: string;
}

export interface ProgressBuilding {
  id: Id;
  /** Its segment. */
  pid: Id;
  name?: string;
  total: number;
  completed: number;
  children: ProgressFloor[];
}

export interface ProgressSegment {
  id: Id;
  name?: string;
  /** The number of floors of its highest building. */
  maxFloor: number;
  children: ProgressBuilding[];
}

/** Groups with numeric ids are sorted by id, others stay in the order of the list. */
function groupsOf(floors: readonly FloorRecord[], key: 'segmentId' | 'buildingId'): FloorRecord[][] {
  const groups: Record<Id, FloorRecord[]> = {};
  for (const floor of floors) {
    const group = groups[floor[key]] ?? [];
    group.push(floor);
    groups[floor[key]] = group;
  }
  return Object.values(groups);
}

const toFloor = (floor: FloorRecord): ProgressFloor => ({
  ...floor,
  id: floor.floorId,
  pid: floor.buildingId,
  createTimeShow: formatUnixtimestampSimple(floor.createTime),
});

/** Segments with their buildings. The floors of a building stay in the order of the list. */
export const groupFloors = (floors: readonly FloorRecord[]): ProgressSegment[] =>
  groupsOf(floors, 'segmentId').map((inSegment) => {
    const [{ segmentId, segmentName }] = inSegment as [FloorRecord];
    const children = groupsOf(inSegment, 'buildingId').map((inBuilding): ProgressBuilding => {
      const [{ buildingId, buildingName }] = inBuilding as [FloorRecord];
      return {
        id: buildingId,
        pid: segmentId,
        name: buildingName,
        total: inBuilding.length,
        completed: inBuilding.filter(({ completed }) => completed).length,
        children: inBuilding.map(toFloor),
      };
    });
    return { id: segmentId, name: segmentName, maxFloor: Math.max(...children.map(({ total }) => total)), children };
  });

const path = (projectId: Id) => `/statistic/${projectId}/imageProgress`;

/** The completed floors in the buildings of a project, or of one of its segments. */
export const statisticImageProgress = async ({ projectId, segmentId }: { projectId: Id; segmentId?: Id }) =>
  groupFloors(await readList<FloorRecord>(path(projectId), { segmentId }));

interface Completion {
  projectId: Id;
  props?: { buildingId: Id; floorId: Id };
}

/** Reports that a floor is completed. */
export const statisticImageProgressCompleted = async ({
  projectId,
  props = { buildingId: 0, floorId: 0 },
}: Completion) => {
  const floor = await send<Partial<FloorRecord> | undefined>('POST', `${path(projectId)}/completed`, props);
  const { createTime = Date.now(), completed = true } = floor ?? {};
  return { ...floor, createTime, completed, createTimeShow: formatUnixtimestampSimple(createTime) };
};
