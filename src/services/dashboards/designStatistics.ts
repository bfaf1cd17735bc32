import type { Id } from '#/core/ids';
import { ask, read, readList } from '#/transport/ask';

interface ProjectFigures {
  /** Missing in the row of totals. */
  projectId?: Id;
  projectNum?: number;
  /** The number of designers. */
  memberNum?: number;
  /** In ten thousand square metres. */
  scale?: number;
}

/** In units of ten million yuan, except for the last one. */
export interface DesignCost {
  projectId: Id;
  planTenderCost?: number;
  tenderedCost?: number;
  paidCost?: number;
  /** In yuan per square metre. */
  unitDesignCost?: number;
}

export type DesignState = 'NORMAL' | 'EXPECTED_DELAYED' | 'DELAYED';

export interface DesignPhase {
  phaseName?: string;
  state?: DesignState;
  planEndDate?: number;
  actualEndDate?: number;
}

export interface DesignPlan {
  projectId: Id;
  planName?: string;
  state?: DesignState;
  planPhaseProgressInfos?: DesignPhase[];
}

/** The designers of a project, by discipline. */
export interface DesignUnits {
  projectId: Id;
  projectName: string;
  content?: Record<string, string | undefined>;
}

const business = '/pellov-business';

export const getProjectsStatistics = () => readList<ProjectFigures>('/pmbasic/projects/statistics');
export const getProjectsCoperationCorps = () =>
  readList<DesignUnits>(`${business}/projects/statistics/coperationCorp`, { withThumbnail: false });
export const getProjectsDesignCost = () => readList<DesignCost>(`${business}/contractPlanning/statistics/cost`);
export const getProjectsProcess = (planTypes: string) =>
  readList<DesignPlan>('/design-plan/plans/progress', { planTypes });

// Only web modules use these requests.
const areas = (first: Id, second: Id) => `${business}/areaIndicators/${first}/${second}`;
const levels = (first: Id, second: Id) => `${business}/${first}/levelConfigs/${second}`;

export const getPellovBusinessAreaIndicators = (first: Id, second: Id) => read(areas(first, second));
export const getPellovBusinessAreaIndicatorsItems = (first: Id, second: Id) => read(`${areas(first, second)}/items`);
export const getPellovBusinessAreaIndicatorsTabs = (first: Id, second: Id) => read(`${areas(first, second)}/tabs`);
export const getPellovBusinessLevelConfigs = (first: Id, second: Id) => read(levels(first, second));
export const getPellovBusinessLevelConfigsTabs = (first: Id, second: Id) => read(`${levels(first, second)}/tabs`);
export const getPellovBusinessLevelConfigsTabsItems = (first: Id, second: Id, third: Id) =>
  read(`${levels(first, second)}/tabs/${third}/items`);
export const getPellovBusinessProducts = (first: Id) => read(`${business}/${first}/products`);
export const getPellovBusinessTeams = (first: Id, second: Id) => read(`${business}/${first}/teams/${second}`);
export const getPellovContractPlanning = (first: Id, second: Id) =>
  read(`${business}/${first}/contractPlanning/${second}`);
export const getPellovContractPlanningOriginalIndicatorDict = () =>
  ask('/basis/masterData/basicData/query?entityType=OriginalIndicatorDict', {});
export const getPellovContractPlanningPhaseProjects = (first: Id) =>
  read(`${business}/projects/${first}/phaseProjects`);
export const getPellovExcellentCase = (first: Id) => read(`/design-standard/excellent/case/${first}`);
export const getPellovGuidesFlow = (first: Id) => read(`/design-standard/guides/flows/${first}`);
export const getPellovLibrariesFlow = (first: Id) => read(`/design-standard/libraries/flows/${first}`);
