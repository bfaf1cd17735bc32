import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { statisticsRoot } from './state';

/** Figures of the project: charts of its problems, and how high its buildings stand. */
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
