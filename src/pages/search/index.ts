import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Where a thing is, in all features or among drawings and models. */
export const search = {
  pages: {
    SearchPage: lazyPage(() => import('./SearchPage')),
    SearchPartPage: lazyPage(() => import('./SearchPartPage')),
    BimSearchPage: lazyPage(() => import('./BimSearchPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
