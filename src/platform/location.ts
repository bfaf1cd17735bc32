import {
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from 'expo-location';
import { platformName } from './client';
import type { Position } from './internal/position';
import { type Located, systemPosition, watchSystemPosition } from './internal/systemPosition';
import { Unavailable } from './unavailable';

export type { Position } from './internal/position';

/** Where the device is. The user is asked for the permission if need be. */
export const currentPosition = async (): Promise<Position> => {
  if (!(await requestForegroundPermissionsAsync()).granted) throw new Unavailable('没有定位权限');
  const { coords } = await getCurrentPositionAsync().catch((error: Error) => {
    if (platformName === 'android') return systemPosition();
    throw error;
  });
  const { latitude, longitude, accuracy } = coords;
  return { latitude, longitude, accuracy: accuracy ?? undefined };
};

/** Tells where the device is whenever it has moved, until the result is called. */
export const watchPosition = (hear: (position: Position) => void, fail: (error: Error) => void): (() => void) => {
  let isWatching = true;
  const start = async () => {
    if (!(await requestForegroundPermissionsAsync()).granted) throw new Unavailable('没有定位权限');
    const tell = ({ coords }: Located) => {
      const { latitude, longitude, accuracy } = coords;
      if (isWatching) hear({ latitude, longitude, accuracy: accuracy ?? undefined });
    };
    const lose = (reason: string) => isWatching && fail(new Unavailable(reason));
    return watchPositionAsync({}, tell, lose).catch((error: Error) => {
      if (platformName === 'android') return watchSystemPosition(tell, lose);
      throw error;
    });
  };
  const started = start();
  started.catch((error: Error) => isWatching && fail(error));
  return () => {
    isWatching = false;
    started.then(
      (subscription) => subscription.remove(),
      () => undefined,
    );
  };
};

/** Whether the position can be had without a question in the middle of the work. Only iOS asks at the first use. */
export const mayLocate = async (): Promise<boolean> =>
  platformName === 'ios' || (await getForegroundPermissionsAsync()).granted;
