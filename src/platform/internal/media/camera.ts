import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type CameraSide = 'back' | 'front';

export interface Photo {
  path: string;
  width: number;
  height: number;
}

export interface Recording {
  /** It ends by itself when the file is as large. */
  maxBytes?: number;
  /** Hears where a phone writes the video, for the case that the client doesn't live to see its end. */
  onFile?: (path: string) => void;
}

/** One thing at a time: a call rejects while another one is under way. */
export interface Camera {
  /** Takes what the preview shows, its shorter side as long as given, and holds the preview still. */
  takePhoto(shorterSide: number): Promise<Photo>;
  /** Records until `stop` is called or the file is full, and gives its path; nothing when it was stopped at once. */
  record(recording: Recording): Promise<string | null>;
  stop(): void;
  /** Lets the preview run again. */
  resume(): void;
}

export interface CameraProps {
  ref?: Ref<Camera>;
  side: CameraSide;
  torch: boolean;
  /** Videos need the microphone. */
  takes: 'photos' | 'videos' | 'both';
  /** Videos are recorded without sound. */
  isMuted?: boolean;
  /** Videos take less room: an hour is about a gigabyte. */
  isSmall?: boolean;
  onReady: () => void;
  /** Hears the text of a QR code that the picture shows, several times a second for as long as it does. */
  onCode?: (text: string) => void;
  /** The camera cannot be used; the message is for the user. Drawn anew, the view tries again. */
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
