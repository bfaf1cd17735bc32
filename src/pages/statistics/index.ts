import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { statisticsRoot } from './state';

/** Figures of the project: charts of its problems, and how high its buildings stand. */
export const statistics: FeatureRegistry = {
  pages: {
    StatisticsContainer: lazyPage(() => import('./StatisticsContainer')),
    StatisticsFullscreenPage: lazyPage(() => import('./StatisticsFullscreenPage')),
  },
  views: {},
  reducers: { statisticsRoot },
};
