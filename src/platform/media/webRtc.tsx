import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { mediaDevices, RTCPeerConnection, RTCView } from 'react-native-webrtc';
import { t } from '#/core/i18n';
import { request } from '../device/permissions';
import type { LiveVideoProps, MediaWish } from '../internal/media/webRtc';
import { SharedSlot } from '../internal/sharedSlot';
import { namesOf } from '../internal/storage/filePaths';
import { system } from '../internal/system';
import { Unavailable } from '../unavailable';

export type { MediaWish, VideoHandle } from '../internal/media/webRtc';

/** The package implements the browsers' interface. */
export const createConnection = (settings: RTCConfiguration): globalThis.RTCPeerConnection =>
  new RTCPeerConnection(settings as never) as unknown as globalThis.RTCPeerConnection;

/** Opens camera and microphone. The caller has to stop the tracks. */
export const openMedia = async ({ camera, microphone }: MediaWish): Promise<MediaStream> => {
  if (camera) {
    const reason = { title: t('申请摄像头权限'), message: t('我们需要开启您手机的摄像头权限') };
    if (!(await request('camera', reason))) throw new Unavailable(t('无法访问您的相机，您允许后才可以使用本功能。'));
  }
  if (microphone) {
    const reason = { title: t('申请麦克风权限'), message: t('我们需要开启您手机的麦克风权限') };
    if (!(await request('microphone', reason)))
      throw new Unavailable(t('无法访问您的麦克风，您允许后才可以使用本功能。'));
  }
  const facingMode = camera === 'front' ? 'user' : 'environment';
  const video = camera ? { facingMode, width: 1280, height: 720, frameRate: 15 } : false;
  return (await mediaDevices.getUserMedia({ audio: microphone, video })) as unknown as MediaStream;
};

const loudspeaker = new SharedSlot<true>((isInMeeting) => {
  system()
    .setInMeeting(Boolean(isInMeeting))
    .catch((error) => console.warn('The loudspeaker', error));
});

/** Plays the other participants through the loudspeaker, until the result is called. */
export const switchToLoudspeaker = (): (() => void) => loudspeaker.hold(true);

/** Shows a live stream, from this device or another one. */
export function LiveVideo({ ref, stream, style }: LiveVideoProps) {
  const view = useRef<View>(null);
  useImperativeHandle(ref, () => ({
    async capture() {
      // The video is on a surface of its own, below the view.
      const uri = await captureRef(view, { format: 'jpg', result: 'tmpfile', handleGLSurfaceViewOnAndroid: true });
      return `/${namesOf(uri).join('/')}`;
    },
  }));
  const { toURL } = stream as unknown as { toURL(): string };
  return (
    <View ref={view} collapsable={false} style={style}>
      <RTCView streamURL={toURL.call(stream)} objectFit="contain" style={StyleSheet.absoluteFill} />
    </View>
  );
}
