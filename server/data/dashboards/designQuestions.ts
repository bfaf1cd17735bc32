/*
 * Generates 90 sample questions per project, one every eight hours back from the start time, so
 * the last lies 29 days and 16 hours back. Apart from the project and the time, the values follow
 * from the running number alone, so the projects get the same series.
 */
import { projects } from '../projects';

/** A question about a model or drawing. */
export interface DesignQuestion {
  projectId: string;
  createTime: number;
  designPhaseCode: string;
  versionSource: string;
  specialtyList: string;
  ext_level: string;
  finishState: string;
  closeState: string;
  principalDeptName: string;
  days: number;
}

export const designPhases = [
  { code: 'SD', name: '初步设计' },
  { code: 'CD', name: '施工图' },
];

const specialties = ['建筑', '结构', '给排水', '暖通', '电气'];
const departments = ['设计一所', '设计二所', '机电所'];
const levels = ['Tellan_Question_Level_Drawing_III', 'Tellan_Question_Level_Model_II', 'Tellan_Question_Level_Model_I'];
/**
 * PASSED is listed twice so that half of the 90 questions get it.
 */
const states = ['PASSED', 'WAIT_RESOLVE', 'RESOLVED', 'PASSED'];

/**
 * The index wraps around: with three entries, index 4 picks the second. An empty list gives an
 * empty text.
 */
const pick = (list: string[], index: number) => list[index % list.length] ?? '';

export const designQuestions = (startedAt: number): DesignQuestion[] =>
  projects(startedAt).flatMap(({ id: projectId }) =>
    Array.from({ length: 90 }, (_, index): DesignQuestion => {
      // Needed before the object is built, since closeState depends on it.
      const finishState = pick(states, index);
      const phase = index % 3 ? 'CD' : 'SD';
      return {
        projectId,
        createTime: startedAt - index * 8 * 3_600_000,
        designPhaseCode: phase,
        versionSource: `${phase}-${(index % 2) + 1}`,
        // The first specialties appear more often.
        specialtyList: pick(specialties, Math.floor(Math.sqrt(index % 25))),
        ext_level: pick(levels, Math.floor(index / 2)),
        finishState,
        closeState: finishState === 'PASSED' ? 'CLOSED' : 'OPEN',
        principalDeptName: pick(departments, index),
        days: 1 + (index % 5),
      };
    }),
  );
