import type { FeatureRegistry } from '#/core/registry';
import { composeResetReducer } from '#/core/state';
import { STATISTICS_MODELS, statisticsDesign } from './reducer';

/** The figures of the design work, which the dashboards read. */
export const designStatistics: FeatureRegistry = {
  pages: {},
  views: {},
  reducers: composeResetReducer({ statisticsDesign }, STATISTICS_MODELS.DESIGN),
};
