import * as Screen from 'expo-screen-orientation';
import { orientationWishes } from '../internal/orientationWishes';

const locks = {
  PORTRAIT: Screen.OrientationLock.PORTRAIT_UP,
  LANDSCAPE: Screen.OrientationLock.LANDSCAPE,
  // Not "ALL", which phones without a home button reject because they do not support upside down.
  any: Screen.OrientationLock.DEFAULT,
};

/** Each returns a function that releases the lock. */
export const { lockPortrait, lockLandscape, unlock } = orientationWishes((wish) => {
  Screen.lockAsync(locks[wish]).catch((error) => console.warn('The screen could not be turned', error));
});
