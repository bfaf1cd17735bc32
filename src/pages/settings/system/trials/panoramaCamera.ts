import { BASE_CONFIG } from '#/core/env';
import { callCamera, onCameraEvent } from '#/platform/device/panoramaCamera';
import { emit, on, ownTopic } from '#/platform/events';
import { folders, mkdir } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

type Listener = (state: Record<string, unknown>) => void;

const DEVICE_STATE = ownTopic<[state: Record<string, unknown>]>('deviceStateChanged');

/** Only the latest listener is called. */
const listener = (event: typeof DEVICE_STATE) => {
  let stopLast: (() => void) | undefined;
  return (listener?: Listener) => {
    if (!listener) return undefined;
    stopLast?.();
    // Listen to both, because the client reports its own downloads in the same way as the camera.
    const stops = [on(event, listener), onCameraEvent(event, listener)];
    const stop = () => {
      for (const end of stops) end();
    };
    stopLast = stop;
    return { remove: stop };
  };
};

const call =
  <Answer = unknown>(name: string) =>
  (...args: unknown[]) =>
    callCamera(name, ...args) as Promise<Answer>;

/** A file on the camera, identified by its path. */
export interface CameraFile {
  filename: string;
}

export const nameOfFile = (path = ''): string => path.slice(path.lastIndexOf('/') + 1);

/** Downloads a file from the camera, over the camera's own Wi-Fi. */
async function setFileSync2(path: string) {
  const filename = nameOfFile(path);
  const folder = `${folders.external}/_360File`;
  const url = `${folder}/${filename}`;
  await mkdir(folder);
  await download({
    url: `${BASE_CONFIG.PANORAMA_CAMERA_URL}/DCIM/Camera01/${encodeURIComponent(filename)}`,
    path: url,
    onProgress: (completedUnitCount, totalUnitCount) =>
      emit(DEVICE_STATE, { url, type: 'progress', progress: true, totalUnitCount, completedUnitCount, filename }),
  }).done;
  return { finished: true, fileName: filename, filename };
}

/**
 * The functions of a 360° camera. In builds without the manufacturer's SDK, only those work that the client performs
 * itself.
 */
export const Ins360CameraApi = {
  openCamera: call('openCamera'),
  closeCamera: call('closeCamera'),
  /** Takes the duration in seconds. */
  startTimeLapse: call('startTimeLapse'),
  stopTimeLapse: call('stopTimeLapse'),
  cameraInfo: call('cameraInfo'),
  getCameraFileList: call<{ fileList?: CameraFile[] }>('getCameraFileList'),
  setFileSync: call('setFileSync'),
  setFileSync2,
  deleteFileSync: call('deleteFileSync'),
  checkFile: call('checkFile'),
  addCameraStateChangeListener: listener(ownTopic('cameraStateChanged')),
  addDeviceStateChangeListener: listener(DEVICE_STATE),
};
