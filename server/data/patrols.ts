import { projects } from './projects';

/** What was found on a company's patrol. */
export interface Patrol {
  id: number;
  projectId: string;
  inspectionType: string;
  qcState: string;
  updateTime: number;
  description: string;
  files: { objectId: string }[];
  creatorId: number;
  responsibleUserId: number;
  assignmentUsers: object[];
  reviewAssignmentUsers: object[];
  reviewers: { userId: number; userName: string; reviewed: boolean }[];
}

const day = 86_400_000;

const seeds: [string, string, string][] = [
  ['qualityInspections', 'unrectified', '临边防护缺失'],
  ['safetyInspections', 'unreviewed', '配电箱未上锁'],
  ['othersInspections', 'reviewed', '材料堆放占用通道'],
];

/** Enough of them for a second page of each project. */
export const patrols = (startedAt: number): Patrol[] =>
  projects(startedAt).flatMap(({ id: projectId }, project) =>
    Array.from({ length: 14 }, (_, index) => {
      const [inspectionType, qcState, description] = seeds[index % seeds.length] as (typeof seeds)[number];
      return {
        id: 7001 + project * 100 + index,
        projectId,
        inspectionType,
        qcState,
        updateTime: startedAt - Math.floor(index / 4) * day,
        description: `${description}，${index + 1}号点位`,
        files: index % 2 ? [] : [{ objectId: 'ob-1' }],
        creatorId: 31,
        responsibleUserId: 41,
        assignmentUsers: [],
        reviewAssignmentUsers: [],
        reviewers: [{ userId: 51, userName: '王监', reviewed: qcState === 'reviewed' }],
      };
    }),
  );
