import { Camera as Access, type BarcodeSettings, CameraView as DeviceCamera } from 'expo-camera';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { request } from '../device/permissions';
import { type CameraProps, cameraProblems } from '../internal/media/camera';
import { namesOf } from '../internal/storage/filePaths';
import { Unavailable } from '../unavailable';
import { type DeviceTurn, onDeviceTurn } from '../window/deviceTurn';

export type { Camera, CameraProps, CameraSide, Photo } from '../internal/media/camera';

type Mode = 'picture' | 'video';

const qrOnly: BarcodeSettings = { barcodeTypes: ['qr'] };

const pathOf = (uri: string) => `/${namesOf(uri).join('/')}`;

const askForAccess = async (sound: boolean) => {
  const seeing = {
    title: t('摄像头权限申请'),
    message: t('我们需要开启您手机的摄像头权限'),
    ask: Access.requestCameraPermissionsAsync,
  };
  if (!(await request('camera', seeing))) throw new Unavailable(cameraProblems.refused);
  const hearing = {
    title: t('录音权限申请'),
    message: t('我们需要开启您手机的录音权限'),
    ask: Access.requestMicrophonePermissionsAsync,
  };
  if (sound && !(await request('microphone', hearing))) throw new Unavailable(cameraProblems.silent);
};

/** The live picture of a camera, filling its place, and what takes photos and videos from it. */
export function CameraView({ ref, side, torch, takes, isMuted, onReady, onCode, onProblem, style }: CameraProps) {
  const [allowed, setAllowed] = useState(false);
  const first: Mode = takes === 'videos' ? 'video' : 'picture';
  const [mode, setMode] = useState<Mode>(first);
  const camera = useRef<DeviceCamera>(null);
  /** Who waits for the camera to be ready in another mode. */
  const waiting = useRef<(() => void) | null>(null);
  const stopped = useRef(false);
  const turn = useRef<DeviceTurn>('PORTRAIT');

  const latest = useRef(onProblem);
  useEffect(() => {
    latest.current = onProblem;
  });
  useEffect(() => {
    let shown = true;
    askForAccess(takes !== 'photos').then(
      () => shown && setAllowed(true),
      (error: Error) => shown && latest.current(error),
    );
    return () => {
      shown = false;
    };
  }, [takes]);
  useEffect(
    () =>
      onDeviceTurn((now) => {
        turn.current = now;
      }),
    [],
  );

  const switchTo = (wanted: Mode) =>
    new Promise<void>((ready) => {
      if (wanted === mode) return ready();
      waiting.current = ready;
      setMode(wanted);
    });

  const opened = () => {
    if (!camera.current) throw new Unavailable(cameraProblems.lost);
    return camera.current;
  };

  useImperativeHandle(ref, () => ({
    async takePhoto(shorterSide) {
      const photo = await opened().takePictureAsync({ quality: 1 });
      await camera.current?.pausePreview();
      // The system has turned the photo of a device that is held sideways. The preview has not, and the photo is what it
      // shows.
      const sideways = photo.width > photo.height;
      const rotate = turn.current === 'LANDSCAPE-RIGHT' ? -90 : 90;
      if (!sideways && photo.width <= shorterSide) return { ...photo, path: pathOf(photo.uri) };
      const actions = [...(sideways ? [{ rotate }] : []), { resize: { width: shorterSide } }];
      const upright = await manipulateAsync(photo.uri, actions, { format: SaveFormat.JPEG, compress: 0.95 });
      return { ...upright, path: pathOf(upright.uri) };
    },
    async record(maxBytes) {
      stopped.current = false;
      await switchTo('video');
      try {
        if (stopped.current) return null;
        // What iPhones would choose plays on few other devices.
        const video = await opened().recordAsync({ maxFileSize: maxBytes, codec: 'avc1' });
        return video ? pathOf(video.uri) : null;
      } finally {
        setMode(first);
      }
    },
    stop() {
      stopped.current = true;
      camera.current?.stopRecording();
    },
    resume: () => void camera.current?.resumePreview(),
  }));

  if (!allowed) return null;
  return (
    <DeviceCamera
      // Only a new view tells when it is ready in another mode or on another side.
      key={`${mode} ${side}`}
      ref={camera}
      style={style}
      mode={mode}
      facing={side}
      mirror={side === 'front'}
      enableTorch={torch}
      mute={isMuted}
      pictureSize="1920x1080"
      videoQuality="1080p"
      barcodeScannerSettings={qrOnly}
      onBarcodeScanned={onCode && (({ data }) => onCode(data))}
      onCameraReady={() => {
        waiting.current?.();
        waiting.current = null;
        onReady();
      }}
      onMountError={() => onProblem(new Unavailable(cameraProblems.busy))}
    />
  );
}
