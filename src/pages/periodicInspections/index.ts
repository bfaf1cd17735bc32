import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** The name of the page decides between monthly and quarterly inspections. */
const traceList = lazyPage(() => import('./TraceListPage'));

const problemType = lazyPage(() => import('./create/ProblemTypePage'));
/** The state of the problem decides which step is shown. */
const step = lazyPage(() => import('./steps/ProblemStepPage'));

/** Monthly and quarterly inspections: the problems found, and what is done about them. */
export const periodic = {
  pages: {
    MonthInspectionListPage: traceList,
    SeasonInspectionListPage: traceList,
    SeasonInspectionProblemListPage: lazyPage(() => import('./ProblemListPage')),
    SeasonInspectionProblemDetailPage: lazyPage(() => import('./ProblemDetailPage')),
    SeasonInspectionProblemAddPage: lazyPage(() => import('./create/ProblemAddPage')),
    ProblemTypeListPage: problemType,
    ProblemQuestionTypeListPage: problemType,
    ProblemTypeInfoPage: lazyPage(() => import('./create/ProblemTypeInfoPage')),
    ChooseSystemDeptPage: lazyPage(() => import('./people/ChooseSystemDeptPage')),
    ChooseDeptMemberPage: lazyPage(() => import('./people/ChooseDeptMemberPage')),
    ProblemRepairReviewPage: step,
    ProblemConfirmPage: step,
    ProblemRejectPage: step,
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
