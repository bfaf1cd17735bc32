import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface MediaWish {
  camera?: 'front' | 'back';
  microphone: boolean;
}

export interface VideoHandle {
  /** Saves the current frame as a picture and returns its path. */
  capture(): Promise<string>;
}

export interface LiveVideoProps {
  ref?: Ref<VideoHandle>;
  stream: MediaStream;
  /** For the user's own video, to avoid an echo. */
  isMuted?: boolean;
  style?: StyleProp<ViewStyle>;
}
