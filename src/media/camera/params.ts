import type { WatermarkData, WatermarkSettingsRecord } from '#/services/photoWatermark';
import type { Capture } from './captures';

/** What the camera page is opened with. Members that it does not know travel on to the album. */
export interface VisionCameraParams {
  /** Closes the page after one photo or video; without it the user takes as many of both as he likes. */
  cameraMode?: 'ONLY_PHOTO' | 'ONLY_VIDEO';
  /** The settings of a module, or its code. */
  watermarkSetting?: WatermarkSettingsRecord | string;
  watermarkData?: WatermarkData;
  /** "ONLY_PHOTO": stays open after each photo. */
  continuousShooting?: boolean;
  /** "ONLY_PHOTO": how many photos fit where they go; the user takes them one after another. One unless told otherwise. */
  room?: number;
  /** The path of a photo or video, with that of a video's picture; without a mode the list of all. */
  callback?(taken: string | Capture[], thumbnailPath?: string): void;
  /** The user has left with nothing. */
  cancelCallback?: () => void;
  /** False: begins with the camera that looks at the user. */
  isCameraBack?: boolean;
  /** How long a video may be; a minute unless told otherwise. */
  maxSeconds?: number;
  /** Videos take less room. */
  isSmall?: boolean;
  hasGallery?: boolean;
  hasAppGallery?: boolean;
  /** Videos, and without a mode photos too, also go into the device's album. */
  needSave?: boolean;
  isAppGallery?: boolean;
  fromAppGallery?: boolean;
  [setting: string]: unknown;
}
