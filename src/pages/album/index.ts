import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { QRNAppGalleryFloatCreateView, QRNAppGalleryFooterView } from './home';

/** The photos of the device, and those that were taken with the client and go to the project's album. */
export const album = {
  pages: {
    QRNGalleryListPage: lazyPage(() => import('./QRNGalleryListPage')),
    QRNGalleryPreviewPage: lazyPage(() => import('./QRNGalleryPreviewPage')),
    QRNAppGalleryListPage: lazyPage(() => import('./QRNAppGalleryListPage')),
  },
  views: { QRNAppGalleryFloatCreateView, QRNAppGalleryFooterView },
  reducers: {},
} satisfies FeatureRegistry;
