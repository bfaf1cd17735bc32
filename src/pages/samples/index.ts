import { type FeatureRegistry, lazyPage } from '#/core/registry';

const evaluation = lazyPage(() => import('./EvaluationPage'));

/** Samples, which are built first as a model for all others, and their evaluations. */
export const samples = {
  pages: {
    SampleProjectListPage: lazyPage(() => import('./SampleListPage')),
    SampleProjectDetailPage: lazyPage(() => import('./SampleDetailPage')),
    SelfEvaluationPage: evaluation,
    EvaluationPage: evaluation,
    EvaluationResultPage: lazyPage(() => import('./EvaluationResultPage')),
    IntegrateModelBindResultPage: lazyPage(() => import('./IntegrateModelBindResultPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
