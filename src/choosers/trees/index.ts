/*
 * Registers the tree chooser's page and view, each behind a dynamic import, without reducers.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';

export const trees = {
  pages: { TreeDataSelectPage: lazyPage(() => import('./TreeDataSelectPage')) },
  views: { TreeDataSelectView: lazyPage(() => import('./TreeDataSelectView')) },
  reducers: {},
} satisfies FeatureRegistry;
