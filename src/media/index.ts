import { type FeatureRegistry, lazyPage } from '#/core/registry';
import './files/storedFiles';

export const media = {
  pages: {
    BigImageViewPage: lazyPage(() => import('./BigImageViewPage')),
    BigMediaViewPage: lazyPage(() => import('./BigMediaViewPage')),
    VideoPlayPage: lazyPage(() => import('./video/VideoPlayPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
