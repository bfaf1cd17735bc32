import type { WatermarkData, WatermarkSettingsRecord } from '#/services/photoWatermark';
import type { Capture } from './captures';

/** Parameters of the camera page. Unknown members are passed on to the album. */
export interface VisionCameraParams {
  /** Closes the page after one photo or video. Without a mode, the user takes any number of both. */
  cameraMode?: 'ONLY_PHOTO' | 'ONLY_VIDEO';
  /** The watermark settings of a module, or its code. */
  watermarkSetting?: WatermarkSettingsRecord | string;
  watermarkData?: WatermarkData;
  /** "ONLY_PHOTO": the page stays open after each photo. */
  continuousShooting?: boolean;
  /** "ONLY_PHOTO": how many photos the user may take in a row. The default is one. */
  room?: number;
  /**
   * Called with the path of a photo, or of a video and its picture. Without a mode, called once with the list of all.
   */
  callback?(taken: string | Capture[], thumbnailPath?: string): void;
  /** Called if the user leaves without a photo or video. */
  cancelCallback?: () => void;
  /** False starts with the front camera. */
  isCameraBack?: boolean;
  /** Longest video in seconds. The default is 60. */
  maxSeconds?: number;
  /** Records smaller video files. */
  isSmall?: boolean;
  hasGallery?: boolean;
  hasAppGallery?: boolean;
  /** Also saves videos to the device's album, and without a mode photos too. */
  needSave?: boolean;
  isAppGallery?: boolean;
  fromAppGallery?: boolean;
  [setting: string]: unknown;
}
