import type { UnknownAction } from 'redux';

export const ACTION_TYPES = {
  ACTION_DISPATCH_STATISTICS_FILES: 'ACTION_DISPATCH_STATISTICS_FILES',
  ACTION_DISPATCH_STATISTICS_MARKUPS: 'ACTION_DISPATCH_STATISTICS_MARKUPS',
  ACTION_DISPATCH_STATISTICS_CHANGES: 'ACTION_DISPATCH_STATISTICS_CHANGES',
  ACTION_DISPATCH_STATISTICS_QUESTIONS: 'ACTION_DISPATCH_STATISTICS_QUESTIONS',
  ACTION_DISPATCH_STATISTICS_CHART_DATA: 'ACTION_DISPATCH_STATISTICS_CHART_DATA',
  ACTION_DISPATCH_STATISTICS_DESIGN_PHASE: 'ACTION_DISPATCH_STATISTICS_DESIGN_PHASE',
  ACTION_DISPATCH_STATISTICS_VERSIONS: 'ACTION_DISPATCH_STATISTICS_VERSIONS',
} as const;

export const STATISTICS_MODELS = { DESIGN: 'DESIGN' } as const;

const initialState = {
  statisticsFiles: { model: 0, drawing: 0 },
  statisticsMarkups: { unclosed: 0, closed: 0 },
  statisticsChanges: { design_change: 0 },
  statisticsQuestions: { passed: 0, wait_resolve: 0, resolved: 0 },
  designPhaseCodes: [] as string[],
  statisticsVersions: {} as Record<string, unknown>,
};

export type DesignStatistics = typeof initialState;

/** The one figure that each action brings. */
const fields: Record<string, keyof DesignStatistics> = {
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_FILES]: 'statisticsFiles',
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_MARKUPS]: 'statisticsMarkups',
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_CHANGES]: 'statisticsChanges',
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_QUESTIONS]: 'statisticsQuestions',
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_DESIGN_PHASE]: 'designPhaseCodes',
  [ACTION_TYPES.ACTION_DISPATCH_STATISTICS_VERSIONS]: 'statisticsVersions',
};

export function statisticsDesign(state: DesignStatistics = initialState, action: UnknownAction): DesignStatistics {
  const field = fields[action.type];
  return field ? { ...state, [field]: action[field] } : state;
}
