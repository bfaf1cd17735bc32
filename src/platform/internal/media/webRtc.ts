import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface MediaWish {
  camera?: 'front' | 'back';
  microphone: boolean;
}

export interface VideoHandle {
  /** Keeps what shows now as a picture and gives its path. */
  capture(): Promise<string>;
}

export interface LiveVideoProps {
  ref?: Ref<VideoHandle>;
  stream: MediaStream;
  /** One's own voice is not to be heard. */
  isMuted?: boolean;
  style?: StyleProp<ViewStyle>;
}
