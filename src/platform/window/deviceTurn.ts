import { Accelerometer } from 'expo-sensors';
import { platformName } from '../client';
import { type DeviceTurn, turnFrom } from '../internal/media/turn';
import { system } from '../internal/system';

export type { DeviceTurn } from '../internal/media/turn';

/** iOS reports gravity, Android the force against it. */
const sign = platformName === 'ios' ? -1 : 1;

/** Many Android tablets are built for landscape, and they rotate the screen even if a page has locked it. */
const screenAngle = () => (platformName === 'android' ? system().screenAngle() : 0);

/** Calls `listener` when the way the device is held, relative to what its screen shows, changes. */
export const onDeviceTurn = (listener: (turn: DeviceTurn) => void): (() => void) => {
  let turn: DeviceTurn = 'PORTRAIT';
  Accelerometer.setUpdateInterval(200);
  const subscription = Accelerometer.addListener(({ x, y }) => {
    const now = turnFrom(sign * x, sign * y, turn, screenAngle());
    if (now === turn) return;
    turn = now;
    listener(turn);
  });
  return () => subscription.remove();
};
