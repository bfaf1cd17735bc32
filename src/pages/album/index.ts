import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { QRNAppGalleryFloatCreateView, QRNAppGalleryFooterView } from './home';

/** The albums: photos of the device, and photos taken with the client, which are uploaded to the project's album. */
export const album = {
  pages: {
    QRNGalleryListPage: lazyPage(() => import('./QRNGalleryListPage')),
    QRNGalleryPreviewPage: lazyPage(() => import('./QRNGalleryPreviewPage')),
    QRNAppGalleryListPage: lazyPage(() => import('./QRNAppGalleryListPage')),
  },
  views: { QRNAppGalleryFloatCreateView, QRNAppGalleryFooterView },
  reducers: {},
} satisfies FeatureRegistry;
