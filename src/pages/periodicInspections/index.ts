import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Its name says whether it is about the months or the quarters. */
const traceList = lazyPage(() => import('./TraceListPage'));

const problemType = lazyPage(() => import('./create/ProblemTypePage'));
/** The state of its problem says which step it is. */
const step = lazyPage(() => import('./steps/ProblemStepPage'));

/** Monthly and quarterly inspections: what they find, and what is done about it. */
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
