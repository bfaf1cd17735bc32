import { firms } from './firms';
import { projects } from './projects';

/** A place on the site that is inspected regularly. Its QR code is attached there. */
interface FixedPoint {
  id: number;
  projectId: string;
  name: string;
  pointTypeName: string;
  segmentName: string;
  treePathName: string;
}

interface StoredFile {
  objectId: string;
  name?: string;
  extension?: string;
}

/** A planned inspection of a fixed point, with its result. */
export interface PointTask {
  id: number;
  projectId: string;
  pointId: number;
  taskType: 'DAY' | 'WEEK' | 'MONTH' | 'TEMP';
  /** 0: pending, 1: done, 2: overdue. */
  state: 0 | 1 | 2;
  /** Null without a record, 0 for a saved record, 1 for a submitted one. */
  committed: 0 | 1 | null;
  qualified: boolean | null;
  questionId: number | string | null;
  userId: number;
  allAssignmentUserId: string;
  taskStartDate: number;
  taskEndDate: number;
  createTime: number;
  updateTime: number;
  commitTime: number | null;
  description: string;
  files: StoredFile[];
  videos: StoredFile[];
  cleanVehicleNum: number | null;
  postNoteNum: number | null;
}

const hour = 3_600_000;
const day = 24 * hour;

type Place = [name: string, type: string, building: string];

const places: Place[] = [
  ['基坑东侧', '基坑', '1号楼'],
  ['2号塔吊', '塔吊', '2号楼'],
  ['一级配电箱', '临时用电', '施工现场'],
  ['材料堆场', '消防', '施工现场'],
];

export const fixedPoints = (startedAt: number): FixedPoint[] =>
  projects(startedAt).flatMap(({ id: projectId }, index) => {
    const own: Place[] = projectId === '2201' ? [['北门停车棚', '电动车巡视', '生活区'], ...places] : places;
    return own.map(([name, pointTypeName, treePathName], place) => ({
      id: 8101 + index * 100 + place,
      projectId,
      name,
      pointTypeName,
      segmentName: '一标段',
      treePathName,
    }));
  });

/** The text of a point's QR code. */
export const codeOf = ({ projectId, id }: FixedPoint) => `/fixpoint?projectId=${projectId}&pointId=${id}`;

export const emptyTask = (now: number) => ({
  state: 0 as PointTask['state'],
  committed: null,
  qualified: null,
  questionId: null,
  allAssignmentUserId: '',
  createTime: now,
  updateTime: now,
  commitTime: null,
  description: '',
  files: [],
  videos: [],
  cleanVehicleNum: null,
  postNoteNum: null,
});

const done = (at: number, qualified: boolean): Partial<PointTask> => ({
  state: 1,
  committed: 1,
  qualified,
  commitTime: at,
  description: qualified ? '现场正常' : '护栏松动',
  files: [{ objectId: 'ob-1', name: '巡视.png', extension: 'png' }],
});

/** Open tasks for the first project of each tenant, and enough finished ones for a second page. */
export function pointTasks(startedAt: number): PointTask[] {
  // Uses days in the site's time zone, independent of the server's.
  const midnight = Math.floor((startedAt + 8 * hour) / day) * day - 8 * hour;
  const points = fixedPoints(startedAt);
  const all = firms(startedAt);
  return ['2001', '2101', '2201'].flatMap((projectId, place) => {
    const ofProject = all.filter((one) => one.projectId === projectId);
    const firm = ofProject.find((one) => one.coperationAuthEnum === 'SGDW') ?? ofProject[0];
    const [own, colleague = own] = firm?.coperationRoles ?? [];
    const [first, second, third, fourth] = points.filter((one) => one.projectId === projectId);
    if (!own || !colleague || !first || !second || !third || !fourth) return [];
    let id = 8000 + place * 1000;
    const task = (point: FixedPoint, daysAgo: number, more: Partial<PointTask> = {}): PointTask => {
      id += 1;
      const start = midnight - daysAgo * day;
      return {
        ...emptyTask(start),
        id,
        projectId,
        pointId: point.id,
        taskType: 'DAY',
        userId: own.userId,
        taskStartDate: start,
        taskEndDate: start + day - 1000,
        ...more,
      };
    };
    return [
      task(first, 0),
      task(second, 0, { taskType: 'WEEK', taskEndDate: midnight + 7 * day - 1000 }),
      task(third, 0, { committed: 0, description: '箱门已关，待复核' }),
      task(fourth, 0, { userId: colleague.userId }),
      task(second, 2, { state: 2 }),
      task(third, 1, done(midnight - 9 * hour, false)),
      ...Array.from({ length: 22 }, (_, index) =>
        task(first, index + 1, done(midnight - index * day - 8 * hour, true)),
      ),
    ];
  });
}
