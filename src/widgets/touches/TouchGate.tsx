import { View, type ViewProps } from 'react-native';
import { isTooEarly } from '.';

/** Wraps the whole client and blocks touches that were meant for the previous page or dialog. */
export const TouchGate = (props: ViewProps) => (
  <View
    {...props}
    onStartShouldSetResponderCapture={({ nativeEvent: { pageX, pageY, timestamp } }) =>
      isTooEarly({ x: pageX, y: pageY, time: timestamp })
    }
  />
);
