import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { read, readList } from '#/transport/ask';
import { requireList } from '#/transport/request';
import { dictQuery } from '../dictionaries';

export interface BimStatisticsFilter {
  startDate: string;
  endDate: string;
  designPhaseCodes?: string[];
  versionSources?: string[];
  /** The criteria by which questions are counted. */
  groupCodes?: string[];
}

export interface CodeCount {
  code: string;
  count: number;
}

/** Questions of one group, and of the groups within it. */
export interface QuestionGroup extends CodeCount {
  name?: string;
  /** Its share of the total. */
  ratio?: number;
  subStatistics?: CodeCount[];
}

export interface FinishRatio {
  specialCode: string;
  finishRatio: number;
}

/** How long a department takes to answer questions. */
export interface Efficiency {
  deptId: Id;
  deptName: string;
  averageDays: number;
}

export interface DesignVersion {
  versionSource: string;
  versionName: string;
}

export interface DesignPhaseEntry {
  props: { code: string; name: string };
}

const path = (name: string) => `/construct-model/${storage.loadProject()}/statistics/${name}`;

const statistics =
  <Reply>(name: string) =>
  (filter: BimStatisticsFilter) =>
    read<Reply>(path(name), { filter: JSON.stringify(filter) });

export const getStatisticsFiles = statistics<{ items?: CodeCount[] }>('files');
export const getStatisticsMarkups = statistics<{ items?: CodeCount[] }>('markups');
export const getStatisticsChanges = statistics<{ items?: CodeCount[] }>('changes');
export const getStatisticsQuestions = statistics<{ items?: CodeCount[] }>('questions');
export const getStatisticsQuestionsEfficiencies = statistics<Efficiency[]>('questions/efficiencies');
export const getStatisticsQuestionsFinishRatios = statistics<FinishRatio[]>('questions/finishRatios');
export const getStatisticsQuestionsCustom = statistics<QuestionGroup[]>('questions/custom');

const groupedBy =
  (...groupCodes: string[]) =>
  (filter: BimStatisticsFilter) =>
    getStatisticsQuestionsCustom({ ...filter, groupCodes });

export const getStatisticsByLevelAndCloseState = groupedBy('ext_level', 'closeState');
export const getStatisticsByPrincipalDeptName = groupedBy('principalDeptName');
export const getStatisticsBySpecialty = groupedBy('specialtyList');
export const getStatisticsBySpecialtyAndFinishState = groupedBy('specialtyList', 'finishState');

/** The versions of the project's models in some phases of the design. */
export const getVersionListByDesignPhaseCode = (designPhaseCodes: string[]) =>
  readList<DesignVersion>(path('versions'), { designPhaseCodes });

export const loadDesignPhaseDict = async () =>
  requireList(await dictQuery('DesignPhaseDict')) as unknown as DesignPhaseEntry[];
