import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { useNativeDriver } from '#/widgets/useAppearAnimation';
import type { QuarterTurn } from './placement';

/** Duration of the camera's turn animations, in milliseconds. */
const RotateDuration = 250;

/** Animated style that turns a view by the given quarter turns. */
export function useTurnAnimation(turn: QuarterTurn) {
  const [value] = useState(() => new Animated.Value(turn));
  useEffect(() => {
    Animated.timing(value, { toValue: turn, duration: RotateDuration, useNativeDriver }).start();
  }, [value, turn]);
  return { transform: [{ rotate: value.interpolate({ inputRange: [-1, 1], outputRange: ['-90deg', '90deg'] }) }] };
}
