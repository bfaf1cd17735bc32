import { type FeatureRegistry, lazyPage } from '#/core/registry';

export const camera: FeatureRegistry = {
  pages: {
    VisionCameraPage: lazyPage(() => import('./VisionCameraPage')),
    WaterMarkPage: lazyPage(() => import('./stamp/WaterMarkPage')),
  },
  views: {
    VisionCameraView: lazyPage(async () => ({ default: (await import('./VisionCameraView')).VisionCameraView })),
    QRNAppGalleryEntryView: lazyPage(async () => ({
      default: (await import('./QRNAppGalleryEntryView')).QRNAppGalleryEntryView,
    })),
  },
  reducers: {},
};
