import { type FeatureRegistry, lazyPage } from '#/core/registry';

export const trees: FeatureRegistry = {
  pages: { TreeDataSelectPage: lazyPage(() => import('./TreeDataSelectPage')) },
  views: { TreeDataSelectView: lazyPage(() => import('./TreeDataSelectView')) },
  reducers: {},
};
