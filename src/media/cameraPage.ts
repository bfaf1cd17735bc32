import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';

/** Parameters of the camera page. Further members are passed on unchanged. */
interface CameraPageParams {
  cameraMode: 'ONLY_PHOTO' | 'ONLY_VIDEO';
  /** Called with the path of the photo or video, and that of a video's picture if there is one. */
  callback: (path: string, thumbnailPath?: string) => void;
  /** Called if the user leaves without a photo or video, in whichever way. */
  cancelCallback: () => void;
  [setting: string]: unknown;
}

export interface Shot {
  path: string;
  thumbnailPath?: string;
}

const olderPages = { ONLY_PHOTO: 'CameraPage', ONLY_VIDEO: 'VideoRecordPage' } as const;

/** True while the user is on the camera page, and may be about to take the next photo. */
export const isAtCamera = (): boolean =>
  ['VisionCameraPage', ...Object.values(olderPages)].includes(storage.currentRouteName ?? '');

/** Opens the client's own camera. Calls `answer` with each photo or video, or without one if the user leaves. */
export const openCamera = (
  cameraMode: CameraPageParams['cameraMode'],
  settings: object,
  answer: (shot?: Shot) => void,
): void => {
  const { useVisionCamera } = TenantCustomConfig.commonCustomConfig().cameraConfig;
  const older = olderPages[cameraMode];
  const name = useVisionCamera || !Object.hasOwn(storage.screens, older) ? 'VisionCameraPage' : older;
  const params: CameraPageParams = {
    ...settings,
    cameraMode,
    callback: (path, thumbnailPath) => answer({ path, thumbnailPath }),
    cancelCallback: () => answer(),
  };
  storage.pushNext(null, name, { ...params });
  if (!Object.hasOwn(storage.screens, name)) answer();
};
