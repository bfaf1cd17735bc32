import type { ReactNode } from 'react';
import { Animated } from 'react-native';
import { useQuarterTurn } from './useQuarterTurn';
import { useTurnAnimation } from './useTurnAnimation';

/** Keeps its children upright when the device is held sideways. */
export function OrientationRotateView({ children }: { children: ReactNode }) {
  return <Animated.View style={useTurnAnimation(useQuarterTurn())}>{children}</Animated.View>;
}
