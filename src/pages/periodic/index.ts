import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Its name says whether it is about the months or the quarters. */
const traceList = lazyPage(() => import('./TraceListPage'));

/** Monthly and quarterly inspections: what they find, and what is done about it. */
export const periodic: FeatureRegistry = {
  pages: {
    MonthInspectionListPage: traceList,
    SeasonInspectionListPage: traceList,
    SeasonInspectionProblemListPage: lazyPage(() => import('./ProblemListPage')),
    SeasonInspectionProblemDetailPage: lazyPage(() => import('./ProblemDetailPage')),
  },
  views: {},
  reducers: {},
};
