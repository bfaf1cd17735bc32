/*
 * Asks for access, then shows the device's camera and gives the parent a handle to take photos,
 * record, stop and resume. Nothing is rendered until access is granted, and until then the
 * handle's takePhoto and record cannot work. Photos are turned and shrunk to match the preview,
 * for which refs keep the preview's shape and the way the device is held. Recording first switches
 * the view to video mode, waits for the camera to report ready, and afterwards returns to the
 * initial mode.
 */
import { Camera as Access, type BarcodeSettings, CameraView as DeviceCamera } from 'expo-camera';
import { manipulateAsync, SaveFormat } from 'expo-image-manipulator';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { useLatest } from '#/platform/useLatest';
import { platformName } from '../client';
import { request } from '../device/permissions';
import { type CameraProps, cameraProblems, SMALL_VIDEO_BITS } from '../internal/media/camera';
import { onNewVideo } from '../internal/media/newVideo';
import { usePinch } from '../internal/media/usePinch';
import { namesOf } from '../internal/storage/filePaths';
import { withTimeout } from '../internal/withTimeout';
import { Unavailable } from '../unavailable';
import { type DeviceTurn, onDeviceTurn } from '../window/deviceTurn';

export type { Camera, CameraProps, CameraSide, Photo } from '../internal/media/camera';

type Mode = 'picture' | 'video';

const qrOnly: BarcodeSettings = { barcodeTypes: ['qr'] };

const isAndroid = platformName === 'android';

/** The camera is ready for another mode long before this, or never. */
const LONGEST_CHANGE = 5000;

const pathOf = (uri: string) => `/${namesOf(uri).join('/')}`;

/**
 * Asks for the camera first and for the microphone only if sound is needed. The first refusal
 * throws, so the second question is not asked after it.
 */
const askForAccess = async (sound: boolean) => {
  const seeing = {
    title: t('摄像头权限申请'),
    message: t('我们需要开启您手机的摄像头权限'),
    ask: Access.requestCameraPermissionsAsync,
  };
  if (!(await request('camera', seeing))) throw new Unavailable(cameraProblems.refused);
  const microphoneTexts = {
    title: t('录音权限申请'),
    message: t('我们需要开启您手机的录音权限'),
    ask: Access.requestMicrophonePermissionsAsync,
  };
  if (sound && !(await request('microphone', microphoneTexts))) throw new Unavailable(cameraProblems.silent);
};

/** Shows the live picture of a camera and takes photos and videos. */
export function CameraView({ ref, side, torch, takes, isMuted, isSmall, style, ...on }: CameraProps) {
  const { onReady, onCode, onProblem } = on;
  const [allowed, setAllowed] = useState(false);
  // A camera for both photos and videos starts in picture mode and changes to video only while it
  // records.
  const first: Mode = takes === 'videos' ? 'video' : 'picture';
  const [mode, setMode] = useState<Mode>(first);
  const [spread, pinch] = usePinch();
  const camera = useRef<DeviceCamera>(null);
  /** Resolves the switch to another mode when the camera is ready. */
  const waiting = useRef<(() => void) | null>(null);
  // Remembers a stop that arrives while record is still changing the mode, when there is no
  // recording yet to end.
  const stopped = useRef(false);
  const turn = useRef<DeviceTurn>('PORTRAIT');
  const isWide = useRef(false);

  // Lets the effect below report to the newest onProblem without depending on it. Otherwise each
  // new function from the parent would ask for access again.
  const latest = useLatest(onProblem);
  useEffect(() => {
    // The user may answer after the view has closed or takes has changed; such an answer is
    // ignored.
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

  // The promise is resolved by onCameraReady, through waiting. If the mode is already right, no
  // ready event will follow, so it resolves at once.
  const switchTo = (wanted: Mode) => {
    const change = new Promise<void>((ready) => {
      if (wanted === mode) return ready();
      // Set before setMode, so that the ready event of the new mode finds it.
      waiting.current = ready;
      setMode(wanted);
    });
    return withTimeout(LONGEST_CHANGE, change, cameraProblems.unknown);
  };

  const opened = () => {
    if (!camera.current) throw new Unavailable(cameraProblems.lost);
    return camera.current;
  };

  // Without a dependency list, the handle is renewed at each render, so switchTo compares with the
  // current mode.
  useImperativeHandle(ref, () => ({
    async takePhoto(shorterSide) {
      const photo = await opened().takePictureAsync({ quality: 1 });
      // The picture stands still after the shot until resume is called.
      await camera.current?.pausePreview();
      // The system rotates photos by the way the device is held. Undo that if the photo does not match the preview.
      const isAcross = photo.width > photo.height !== isWide.current;
      const rotate = turn.current === 'LANDSCAPE-RIGHT' ? -90 : 90;
      // A photo of 1080 by 1920 in an upright preview is returned untouched if shorterSide is
      // 1080.
      if (!isAcross && Math.min(photo.width, photo.height) <= shorterSide) return { ...photo, path: pathOf(photo.uri) };
      // Only the shorter side is given; the other follows in proportion. For an upright preview
      // and shorterSide 720, a photo of 1920 by 1080 is first turned to 1080 by 1920, then shrunk
      // to 720 by 1280. The turn has to come first, because the side is chosen by the preview's
      // shape.
      const resize = isWide.current ? { height: shorterSide } : { width: shorterSide };
      const actions = [...(isAcross ? [{ rotate }] : []), { resize }];
      const lying = await manipulateAsync(photo.uri, actions, { format: SaveFormat.JPEG, compress: 0.95 });
      return { ...lying, path: pathOf(lying.uri) };
    },
    async record({ maxBytes, onFile }) {
      // Clears a stop from an earlier recording, which would otherwise cancel this one.
      stopped.current = false;
      let stopLooking: (() => void) | undefined;
      try {
        await switchTo('video');
        // Has to be in place before recordAsync, which ends only with the finished video.
        stopLooking = onFile && (await onNewVideo(onFile));
        // A stop during the steps above found nothing to end, so it takes effect here and no video
        // is made.
        if (stopped.current) return null;
        // By default, iPhones use a codec that few other devices can play.
        const video = await opened().recordAsync({ maxFileSize: maxBytes, codec: 'avc1' });
        return video ? pathOf(video.uri) : null;
      } finally {
        // Runs after success, cancellation and failure alike, so neither the lookout nor the video
        // mode outlasts the recording.
        stopLooking?.();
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
    <View style={style} {...pinch}>
      <DeviceCamera
        // iPhones report that another mode or side is ready only for a newly mounted view. On Android the old view
        // would close the camera of the new one, so the view stays.
        key={isAndroid ? undefined : `${mode} ${side}`}
        ref={camera}
        style={StyleSheet.absoluteFill}
        onLayout={({ nativeEvent: { layout } }) => {
          isWide.current = layout.width > layout.height;
        }}
        mode={mode}
        facing={side}
        mirror={side === 'front'}
        enableTorch={torch}
        mute={isMuted}
        // Tenfold at most. The two systems use different scales.
        zoom={isAndroid ? spread && 10 ** (spread - 1) : spread / 2}
        ratio="16:9"
        pictureSize="1920x1080"
        videoQuality={isSmall ? '720p' : '1080p'}
        videoBitrate={isSmall ? SMALL_VIDEO_BITS : undefined}
        barcodeScannerSettings={qrOnly}
        onBarcodeScanned={onCode && (({ data }) => onCode(data))}
        onCameraReady={() => {
          // Lets a waiting switchTo go on. Clearing it keeps later ready events from touching a
          // finished switch.
          waiting.current?.();
          waiting.current = null;
          onReady();
        }}
        onMountError={() => onProblem(new Unavailable(cameraProblems.busy))}
      />
    </View>
  );
}
