/*
 * Registers the camera's pages and views under their public names. Each module is behind a dynamic
 * import inside a function, so registering does not load it.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const VisionCameraPage = lazyPage(() => import('./VisionCameraPage'));
/**
 * Several pages share this module, and each is picked below by the name of its export.
 */
const olderPage = lazyParts(() => import('./olderPages'));
const scanner = lazyParts(() => import('./scan'));

/**
 * The satisfies check keeps the exact page names in the type, which an annotation with
 * FeatureRegistry would widen.
 */
export const camera = {
  pages: {
    VisionCameraPage,
    CameraPage: olderPage('CameraPage'),
    VideoRecordPage: olderPage('VideoRecordPage'),
    SimpleCameraPage: lazyPage(() => import('./place/SimpleCameraPage')),
    CameraPreviewPage: lazyPage(() => import('./CameraPreviewPage')),
    WaterMarkPage: lazyPage(() => import('./stamp/WaterMarkPage')),
    ScanPage: scanner('ScanPage'),
    QrScanAndTakePicturePage: scanner('QrScanAndTakePicturePage'),
    ScanNoResultPage: scanner('ScanNoResultPage'),
  },
  views: {
    VisionCameraView: VisionCameraPage,
    // Imported from the file of the page: a module that two files import would be loaded before the first page.
    QRNAppGalleryEntryView: lazyPage(async () => ({
      default: (await import('./VisionCameraPage')).QRNAppGalleryEntryView,
    })),
  },
  reducers: {},
} satisfies FeatureRegistry;
