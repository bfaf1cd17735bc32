import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** The registers of what a project has found to be dangerous. */
export const hazards = {
  pages: {
    HazardListPage: lazyPage(() => import('./HazardListPage')),
    HazardDetailPage: lazyPage(() => import('./HazardDetailPage')),
    HazardInfoPage: lazyPage(() => import('./HazardInfoPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
