import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';

/** For pages on which a finger that comes from the edge of the screen draws or moves something. */
export const useNoSwipeBack = (): void => {
  const page = useNavigation();
  useLayoutEffect(() => page.setOptions({ gestureEnabled: false }), [page]);
};
