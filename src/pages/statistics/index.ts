import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { statisticsRoot } from './state';

/** Statistics of the project: charts of its problems, and the progress of its buildings. */
export const statistics = {
  pages: {
    StatisticsContainer: lazyPage(() => import('./StatisticsContainer')),
    StatisticsFullscreenPage: lazyPage(() => import('./StatisticsFullscreenPage')),
    ProjectImageProgressPage: lazyPage(() => import('./imageProgress/ProjectImageProgressPage')),
    ProjectImageProgressListPage: lazyPage(() => import('./imageProgress/ProjectImageProgressListPage')),
    ProjectImageProgressReportPage: lazyPage(() => import('./imageProgress/ProjectImageProgressReportPage')),
  },
  views: { DesignStatisticsBoardView: lazyPage(() => import('./board/DesignStatisticsBoardView')) },
  reducers: { statisticsRoot },
} satisfies FeatureRegistry;
