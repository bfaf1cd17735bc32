import { buildings } from './buildings';

/** How far a floor was at some day. */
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
  photoDate: number;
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
const states = ['FINISHED', 'PROCESSING', 'UNSTARTED'];
const words = ['已封顶', '钢筋绑扎中', '材料已到场'];

export const progressRecords = (startedAt: number): ProgressRecord[] =>
  buildings(startedAt).flatMap((building, place) =>
    building.floors.map((floor, index) => {
      const createTime = startedAt - (place * 6 + index) * (day / 3);
      return {
        id: 9101 + place * 100 + index,
        projectId: building.projectId,
        buildingId: building.id,
        buildingName: building.name,
        floorId: floor.id,
        floorName: floor.name,
        inspectionTypeId: 5,
        inspectionTypeName: '墙柱',
        state: states[index % 3] ?? '',
        photoDate: createTime,
        description: words[index % 3] ?? '',
        files: [{ objectId: 'ob-1', name: '现场.jpg', extension: 'jpg' }],
        notificationUsers: [],
        creatorId: index % 2 ? 31 : 3001,
        creatorName: index % 2 ? '张检' : '张工',
        inspectionUserTitle: index % 2 ? '工程师' : '项目经理',
        createTime,
        updateTime: createTime,
      };
    }),
  );
