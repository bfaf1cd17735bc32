/*
 * Registers the pages that show media, with the trial page only where clientRecord.test is set;
 * the bare import runs storedFiles along with it.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { clientRecord } from '#/platform/client';
import './storedFiles';

export const media: FeatureRegistry = {
  pages: {
    BigImageViewPage: lazyPage(() => import('./BigImageViewPage')),
    BigMediaViewPage: lazyPage(() => import('./BigMediaViewPage')),
    VideoPlayPage: lazyPage(() => import('./VideoPlayPage')),
    ...(clientRecord.test && { MediaTrialPage: lazyPage(() => import('./MediaTrialPage')) }),
  },
  views: {},
  reducers: {},
};
