import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const VisionCameraPage = lazyPage(() => import('./VisionCameraPage'));
const olderPage = lazyParts(() => import('./olderPages'));
const scanner = lazyParts(() => import('./scan'));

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
    // From the same file as the page: what two files load is fetched before the first page.
    QRNAppGalleryEntryView: lazyPage(async () => ({
      default: (await import('./VisionCameraPage')).QRNAppGalleryEntryView,
    })),
  },
  reducers: {},
} satisfies FeatureRegistry;
