import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Registers of the hazards of a project. */
export const hazards = {
  pages: {
    HazardListPage: lazyPage(() => import('./HazardListPage')),
    HazardDetailPage: lazyPage(() => import('./HazardDetailPage')),
    HazardInfoPage: lazyPage(() => import('./HazardInfoPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
