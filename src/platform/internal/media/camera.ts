import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type CameraSide = 'back' | 'front';

export interface Photo {
  path: string;
  width: number;
  height: number;
}

export interface Recording {
  /** The recording ends by itself at this size. */
  maxBytes?: number;
  /** Called with the file to which a phone writes the video, so that it can be recovered if the client crashes. */
  onFile?: (path: string) => void;
}

/** Only one action at a time: a call rejects while another one is running. */
export interface Camera {
  /** Takes a photo of what the preview shows, its shorter side as long as given, and freezes the preview. */
  takePhoto(shorterSide: number): Promise<Photo>;
  /** Records until `stop` is called or the file is full. Returns the path, or null if it was stopped at once. */
  record(recording: Recording): Promise<string | null>;
  stop(): void;
  /** Unfreezes the preview. */
  resume(): void;
}

export interface CameraProps {
  ref?: Ref<Camera>;
  side: CameraSide;
  torch: boolean;
  /** Videos need the microphone. */
  takes: 'photos' | 'videos' | 'both';
  /** Records videos without sound. */
  isMuted?: boolean;
  /** Records smaller videos: an hour takes about a gigabyte. */
  isSmall?: boolean;
  onReady: () => void;
  /** Called with the text of a QR code, several times a second for as long as the preview shows it. */
  onCode?: (text: string) => void;
  /** Called when the camera cannot be used. The message is for the user. Mounting the view again retries. */
  onProblem: (error: Error) => void;
  style?: StyleProp<ViewStyle>;
}

/** Bits per second. */
export const SMALL_VIDEO_BITS = 3 * 1024 * 1024;

export const cameraProblems = {
  refused: '无法使用相机，您允许后才可以使用本功能。',
  silent: '无法使用麦克风，您允许后才可以录像。',
  missing: '未找到可用的摄像头。',
  busy: '摄像头正被其他应用占用，请关闭后重试。',
  lost: '摄像头已断开，请重试。',
  unknown: '摄像头无法打开，请重试。',
} as const;
