/*
 * Registers the full-screen media pages, each behind a dynamic import, and fills the slot through
 * which widgets ask for the address of a stored file.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { storedFileSlots } from '#/widgets/media/useStoredFile';

storedFileSlots.fileUrl = async (...file) => (await import('./files/storedFiles')).storedFileUrl(...file);

export const media = {
  pages: {
    BigImageViewPage: lazyPage(() => import('./BigImageViewPage')),
    BigMediaViewPage: lazyPage(() => import('./BigMediaViewPage')),
    VideoPlayPage: lazyPage(() => import('./video/VideoPlayPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
