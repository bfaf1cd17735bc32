import { type FeatureRegistry, lazyPage } from '#/core/registry';

const VisionCameraPage = lazyPage(() => import('./VisionCameraPage'));

export const camera: FeatureRegistry = {
  pages: {
    VisionCameraPage,
    SimpleCameraPage: lazyPage(() => import('./place/SimpleCameraPage')),
    CameraPreviewPage: lazyPage(() => import('./CameraPreviewPage')),
    WaterMarkPage: lazyPage(() => import('./stamp/WaterMarkPage')),
  },
  views: {
    VisionCameraView: VisionCameraPage,
    // From the same file as the page: what two files load is fetched before the first page.
    QRNAppGalleryEntryView: lazyPage(async () => ({
      default: (await import('./VisionCameraPage')).QRNAppGalleryEntryView,
    })),
  },
  reducers: {},
};
