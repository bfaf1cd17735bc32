import { type FeatureRegistry, lazyPage } from '#/core/registry';

const evaluation = lazyPage(() => import('./EvaluationPage'));

/** Samples: what is made first as the model for all others, and who has found it right. */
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
