import { View, type ViewProps } from 'react-native';
import { isTooEarly } from '.';

/** Stands around everything, and lets no touch through that was meant for what was there before. */
export const TouchGate = (props: ViewProps) => (
  <View
    {...props}
    onStartShouldSetResponderCapture={({ nativeEvent: { pageX, pageY, timestamp } }) =>
      isTooEarly({ x: pageX, y: pageY, time: timestamp })
    }
  />
);
