import type { StyleProp, ViewStyle } from 'react-native';

export interface PlayerProps {
  /** An address from `mediaAddress`, or one on a server. */
  source: string;
  paused?: boolean;
  /** Shows the system's own controls. */
  controls?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Called when the video has ended and is back at its beginning. */
  onEnd?: () => void;
  onError?: (message: string) => void;
}
