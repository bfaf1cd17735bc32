import {
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { platformName } from './client';
import type { Position } from './internal/position';
import { Unavailable } from './unavailable';

export type { Position } from './internal/position';

/** Where the device is. The user is asked for the permission if need be. */
export const currentPosition = async (): Promise<Position> => {
  if (!(await requestForegroundPermissionsAsync()).granted) throw new Unavailable('没有定位权限');
  const { latitude, longitude, accuracy } = (await getCurrentPositionAsync()).coords;
  return { latitude, longitude, accuracy: accuracy ?? undefined };
};

/** Whether the position can be had without a question in the middle of the work. Only iOS asks at the first use. */
export const mayLocate = async (): Promise<boolean> =>
  platformName === 'ios' || (await getForegroundPermissionsAsync()).granted;
