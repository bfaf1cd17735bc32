import type { GestureResponderEvent } from 'react-native';

/** Distance between two fingers, or 0 while there is only one. */
export const fingerSpread = ({ nativeEvent: { touches } }: GestureResponderEvent): number => {
  const [one, other] = touches;
  return one && other ? Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY) : 0;
};
