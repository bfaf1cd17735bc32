import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Searches all features, or only drawings and models. */
export const search = {
  pages: {
    SearchPage: lazyPage(() => import('./SearchPage')),
    SearchPartPage: lazyPage(() => import('./SearchPartPage')),
    BimSearchPage: lazyPage(() => import('./BimSearchPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
