import * as Screen from 'expo-screen-orientation';
import { orientationWishes } from '../internal/orientationWishes';

const locks = {
  PORTRAIT: Screen.OrientationLock.PORTRAIT_UP,
  LANDSCAPE: Screen.OrientationLock.LANDSCAPE,
  // Not "ALL": phones without a home button refuse to stand on their head.
  any: Screen.OrientationLock.DEFAULT,
};

/** Each returns a function that gives the lock back. */
export const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => {
  Screen.lockAsync(locks[wish]).catch((error) => console.warn('The screen could not be turned', error));
});
