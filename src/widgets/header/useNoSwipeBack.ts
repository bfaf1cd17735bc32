import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';

/** Disables the swipe to go back, for pages on which the user draws or moves something with one finger. */
export const useNoSwipeBack = (): void => {
  const page = useNavigation();
  useLayoutEffect(() => page.setOptions({ gestureEnabled: false }), [page]);
};
