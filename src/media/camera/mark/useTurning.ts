import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { useNativeDriver } from '#/widgets/useAppear';
import type { QuarterTurn } from './placement';

/** How long everything on the camera takes to turn with the device, in milliseconds. */
const RotateDuration = 250;

/** The style of a view that turns to the given quarter. */
export function useTurning(turn: QuarterTurn) {
  const [value] = useState(() => new Animated.Value(turn));
  useEffect(() => {
    Animated.timing(value, { toValue: turn, duration: RotateDuration, useNativeDriver }).start();
  }, [value, turn]);
  return { transform: [{ rotate: value.interpolate({ inputRange: [-1, 1], outputRange: ['-90deg', '90deg'] }) }] };
}
