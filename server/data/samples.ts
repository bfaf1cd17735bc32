/*
 * Creates 24 samples for project 2001, spread evenly over the steps of the approval. The state of
 * a sample decides how many evaluations it already has, so its history agrees with the step it is
 * waiting for. All dates are counted back from the start time.
 */
import { photo } from './bills/bills';

export type SampleStep = 'SELF' | 'REVIEWER' | 'RESPONSIBLE';

interface File {
  objectId: string;
}

export interface Evaluation {
  id: number;
  evaluationType: SampleStep;
  description: string;
  passed: boolean;
  files: File[];
  videos: File[];
  creatorId: number;
  creatorName: string;
  createTime: number;
  qualityInspectionInfo?: { qualityId: number | string; qualityType: string; qualityDescription: string };
}

/** A part of the building that is made first, as the model for all others. */
export interface Sample {
  id: number;
  projectId: string;
  name: string;
  sampleTypeName: string;
  position: string;
  constructionCompanyName: string;
  solutionFiles: object[];
  /** The next step, or "PASSED". */
  state: SampleStep | 'PASSED';
  constructionUserId: number;
  reviewerIds: number[];
  responsibleUserId: number;
  updateTime: number;
  evaluations: Evaluation[];
}

const day = 86_400_000;

const subjects = [
  ['卫生间防水样板', '防水', '1号楼3层'],
  ['外墙保温样板', '保温', '2号楼1层'],
  ['砌体结构样板', '砌体', '1号楼1层'],
  ['门窗安装样板', '门窗', '3号楼2层'],
] as const;

/**
 * The position of a state is also the number of evaluations made before it: 0 for SELF, 3 for
 * PASSED. Its first three entries must stay in the same order as those of `before`.
 */
const order: Sample['state'][] = ['SELF', 'REVIEWER', 'RESPONSIBLE', 'PASSED'];
/**
 * The ids match the construction user, the reviewer and the responsible user that are set on each
 * sample.
 */
const before: [SampleStep, id: number, name: string, text: string][] = [
  ['SELF', 41, '李工', '已按方案完成，资料齐全'],
  ['REVIEWER', 51, '王监', '节点清楚，做法可行'],
  ['RESPONSIBLE', 31, '张检', '同意作为样板推广'],
];

/** Samples at each step, in turn, and enough for more than one page. */
export const samples = (startedAt: number): Sample[] =>
  Array.from({ length: 24 }, (_, index): Sample => {
    const id = 6501 + index;
    const state = order[index % order.length] ?? 'SELF';
    // The subject changes only after a full round of states: samples 0 to 3 share the first
    // subject, and sample 4 starts the second. Sample 16 begins with the first again.
    const [name, sampleTypeName, position] =
      subjects[Math.floor(index / order.length) % subjects.length] ?? subjects[0];
    // A whole day back at least, so the evaluations, which follow at intervals of an hour, are not
    // in the future.
    const time = startedAt - (index + 1) * day;
    return {
      id,
      projectId: '2001',
      name,
      sampleTypeName,
      position,
      constructionCompanyName: '建工一公司',
      solutionFiles: [{ id: 1, name: '样板验收方案.pdf', extension: 'pdf', objectId: 'ob-plan' }],
      state,
      constructionUserId: 41,
      reviewerIds: [51],
      responsibleUserId: 31,
      updateTime: time,
      evaluations: before
        .slice(0, order.indexOf(state))
        .map(([evaluationType, creatorId, creatorName, text], step) => ({
          id: id * 10 + step,
          evaluationType,
          description: text,
          passed: true,
          files: [photo('ob-1', '样板.png')],
          videos: [],
          creatorId,
          creatorName,
          createTime: time + step * 3_600_000,
        })),
    };
  });
