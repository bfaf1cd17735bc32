import { buildings } from './buildings';

/** A floor counts as built when this stage is finished. */
export const mainStructure = { id: 11, name: '主体', parentId: 1 };

/** The stages of construction, with the work that is reported for each floor, in the order in which it is done. */
export const stages = [
  { id: 1, name: '主体结构', parentId: null },
  mainStructure,
  { id: 12, name: '砌体', parentId: 1 },
  { id: 2, name: '基础', parentId: null },
  { id: 21, name: '土方开挖', parentId: 2 },
  { id: 22, name: '底板浇筑', parentId: 2 },
];

export interface ProgressFloor {
  segmentId: number;
  segmentName: string;
  buildingId: number;
  buildingName: string;
  floorId: number;
  floorName: string;
  floorProperty: string;
  isRelatedDevice: boolean;
  projectId: string;
}

/**
 * Number of floors above and below ground, and the last finished floor for each type of work, by the building's
 * position in its project.
 */
const heights = [
  { above: 27, under: 3, built: { 11: 18, 12: 9, 21: -1, 22: -1 } },
  { above: 18, under: 2, built: { 11: 18, 12: 14, 21: -1, 22: -1 } },
  { above: 57, under: 3, built: { 11: 31, 12: 0, 21: -1, 22: -1 } },
];

const property = (level: number, top: number) =>
  `Tellan_Project_Floor_Property_${level < 1 ? 'Underground' : level === top ? 'Top' : 'Standard'}`;

const placeIn = (building: { id: number }) => (building.id % 100) - 11;

/** The floors of all buildings, from top to bottom. */
export const progressFloors = (startedAt: number): (ProgressFloor & { level: number })[] =>
  buildings(startedAt).flatMap((building) => {
    const { above, under } = heights[placeIn(building)] ?? { above: 6, under: 0 };
    return Array.from({ length: above + under }, (_, index) => {
      // There is no floor 0.
      const level = index < above ? above - index : above - index - 1;
      return {
        projectId: building.projectId,
        segmentId: building.segmentId,
        segmentName: building.segmentId % 100 === 1 ? '一标段' : '二标段',
        buildingId: building.id,
        buildingName: building.name,
        floorId: building.floors[level - 1]?.id ?? building.id * 10_000 + 100 + level,
        floorName: level > 0 ? `${level}层` : `地下${-level}层`,
        floorProperty: property(level, above),
        isRelatedDevice: placeIn(building) === 0,
        level,
      };
    });
  });

/** The progress of a floor on a certain day. */
export interface ProgressRecord {
  id: number;
  projectId: string;
  buildingId: number;
  buildingName: string;
  floorId: number;
  floorName: string;
  inspectionTypeId: number;
  inspectionTypeName: string;
  state: string;
  photoDate?: number;
  finishDate?: number;
  description: string;
  files: object[];
  notificationUsers: object[];
  creatorId: number;
  creatorName: string;
  inspectionUserTitle?: string;
  createTime: number;
  updateTime: number;
}

const day = 86_400_000;

/** Report texts for finished and for current work, by type of work. */
const words: Record<number, [done: string, underWay: string]> = {
  11: ['混凝土已浇筑', '钢筋绑扎中'],
  12: ['砌筑完成', '砌筑中'],
  21: ['已挖至设计标高', '开挖中'],
  22: ['底板已浇筑', '底板钢筋绑扎中'],
};

/** Each floor was reported when it was finished. The floor above it is in progress. */
export const progressRecords = (startedAt: number): ProgressRecord[] =>
  progressFloors(startedAt)
    .flatMap(({ level, segmentId, segmentName, floorProperty, isRelatedDevice, ...floor }) => {
      const { under = 0, built = {} }: { under?: number; built?: Record<number, number> } =
        heights[placeIn({ id: floor.buildingId })] ?? {};
      // The excavation and the base slab were finished before the floors above.
      const risen = (built[mainStructure.id] ?? 0) + under;
      const since: Record<number, number> = { 21: risen + under, 22: risen };
      return stages.flatMap((type) => {
        const reached = built[type.id] ?? 0;
        if (!reached || level > reached + 1) return [];
        const isDone = level <= reached;
        const createTime =
          startedAt - (reached + 1 - level + (since[type.id] ?? 0)) * 4 * day - floor.buildingId * 60_000;
        const isOdd = level % 2 !== 0;
        return {
          ...floor,
          id: 0,
          inspectionTypeId: type.id,
          inspectionTypeName: type.name,
          state: isDone ? 'FINISHED' : 'PROCESSING',
          photoDate: createTime,
          finishDate: isDone ? createTime : undefined,
          description: words[type.id]?.[isDone ? 0 : 1] ?? '',
          files: [{ objectId: 'ob-1', name: '现场.jpg', extension: 'jpg' }],
          notificationUsers: [],
          creatorId: isOdd ? 31 : 3001,
          creatorName: isOdd ? '张检' : '张工',
          inspectionUserTitle: isOdd ? '工程师' : '项目经理',
          createTime,
          updateTime: createTime,
        };
      });
    })
    .map((record, index) => ({ ...record, id: 9101 + index }));
