/*
 * Connects pages to live calls through the browser's own WebRTC objects. Local devices are opened
 * as a stream, and a component plays such a stream, local or remote, in a video element. The
 * handle of that component draws the frame on display into a stored JPEG.
 */
import { useEffect, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import { t } from '#/core/i18n';
import { makeCanvas, storeCanvas } from '../internal/media/canvas';
import type { LiveVideoProps, MediaWish } from '../internal/media/webRtc';
import { Unavailable } from '../unavailable';

export type { MediaWish, VideoHandle } from '../internal/media/webRtc';

export const createConnection = (settings: RTCConfiguration): RTCPeerConnection => new RTCPeerConnection(settings);

/** Opens camera and microphone. The caller has to stop the tracks. */
export const openMedia = async ({ camera, microphone }: MediaWish): Promise<MediaStream> => {
  // Browsers leave `mediaDevices` undefined on pages from insecure origins, hence the advice to
  // use https.
  if (!navigator.mediaDevices) throw new Unavailable(t('当前浏览器环境无法使用摄像头和麦克风，请使用https地址访问'));
  const facingMode = camera === 'front' ? 'user' : 'environment';
  // The sizes are only `ideal`, so a camera without 1280 x 720 still opens.
  const video = camera ? { facingMode, width: { ideal: 1280 }, height: { ideal: 720 }, frameRate: 15 } : false;
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: microphone, video });
  } catch (error) {
    // A missing or busy device ends up here just like a refusal, and only `cause` tells them
    // apart.
    throw new Unavailable(
      camera
        ? t('无法访问您的相机或麦克风，您允许后才可以使用本功能。')
        : t('无法访问您的麦克风，您允许后才可以使用本功能。'),
      { cause: error },
    );
  }
};

/** Browsers always use the loudspeaker. */
export const switchToLoudspeaker = (): (() => void) => () => undefined;

/** Shows a live stream, from this device or another one. */
export function LiveVideo({ ref, stream, isMuted, style }: LiveVideoProps) {
  const screen = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    // A stream has no address for `src`; it has to be assigned to the element as an object.
    if (screen.current) screen.current.srcObject = stream;
  }, [stream]);
  useImperativeHandle(ref, () => ({
    async capture() {
      const video = screen.current;
      // `videoWidth` is 0 until the first frame's size is known.
      if (!video?.videoWidth) throw new Error(t('没有画面'));
      const { canvas, pen } = makeCanvas(video.videoWidth, video.videoHeight);
      pen.drawImage(video, 0, 0);
      return storeCanvas(canvas, 'jpg');
    },
  }));
  return (
    <View style={style}>
      {/* This element also plays the sound of the other participants. */}
      <video ref={screen} autoPlay playsInline muted={isMuted} style={picture} />
    </View>
  );
}

const picture = { width: '100%', height: '100%', objectFit: 'contain' } as const;
