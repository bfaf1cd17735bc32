import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { platformName } from '#/platform/client';

/** Browsers do not support native animations, and React Native Web logs a warning. */
export const useNativeDriver = platformName !== 'web';

/** A value that animates once from 0 to 1 after the view has appeared. */
export function useAppearAnimation(duration: number, delay = 0): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const run = Animated.timing(value, { toValue: 1, duration, delay, useNativeDriver });
    run.start();
    return () => run.stop();
  }, [value, duration, delay]);
  return value;
}
