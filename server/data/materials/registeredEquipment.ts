/*
 * Makes up a register of sample devices, with 23 for the first project, one for a later project of
 * tenant 101 and none for the rest.
 */
import { projects } from '../projects';

interface StoredFile {
  objectId: string;
  name: string;
  extension: string;
}

/** A device in a project's register. */
export interface RegisteredEquipment {
  id: number;
  projectId: string;
  equipmentName: string;
  creatorId: number;
  personName: string;
  deptName: string;
  createDate: number;
  certificateFiles: StoredFile[];
  livePictures: StoredFile[];
}

const day = 24 * 3_600_000;
const names = ['塔吊', '施工升降机', '汽车吊', '混凝土泵车', '钢筋弯曲机'];
/**
 * Both file lists of every device are this same array, so a change made in place shows up in all
 * records.
 */
const photos: StoredFile[] = [{ objectId: 'ob-1', name: '设备.jpg', extension: 'jpg' }];

/**
 * Ids stay unique up to 100 devices per project. In the first project, index 7 gives id 8, 汽车吊2号
 * and a date three days before the start.
 */
export const registeredEquipment = (startedAt: number): RegisteredEquipment[] =>
  projects(startedAt).flatMap(({ id: projectId, tenantId }, project) =>
    Array.from({ length: project ? (tenantId === '101' ? 1 : 0) : 23 }, (_, index) => ({
      id: project * 100 + index + 1,
      projectId,
      equipmentName: `${names[index % names.length]}${Math.floor(index / names.length) + 1}号`,
      creatorId: 41,
      personName: '李工',
      deptName: '建工一公司',
      createDate: startedAt - Math.floor(index / 2) * day,
      certificateFiles: photos,
      livePictures: photos,
    })),
  );
