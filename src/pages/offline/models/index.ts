import { type FeatureRegistry, lazyPage } from '#/core/registry';

/** Drawings and models that the user downloads to open them without a network. */
export const offlineModels = {
  pages: {
    StageSelectPage: lazyPage(() => import('./StageSelectPage')),
    BimFileChooserOfflinePage: lazyPage(() => import('./chooser/BimFileChooserOfflinePage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
