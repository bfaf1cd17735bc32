import type { StyleProp, ViewStyle } from 'react-native';

export interface PlayerProps {
  /** Address as `mediaAddress` gives it, or one of a server. */
  source: string;
  paused?: boolean;
  /** The system's own controls. */
  controls?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The video has come to its end and stands at its beginning again. */
  onEnd?: () => void;
  onError?: (message: string) => void;
}
