import { Accelerometer } from 'expo-sensors';
import { platformName } from '../client';
import { type DeviceTurn, turnFrom } from '../internal/media/turn';
import { system } from '../internal/system';

export type { DeviceTurn } from '../internal/media/turn';

/** iOS reports the pull of the earth, Android the force against it. */
const sign = platformName === 'ios' ? -1 : 1;

/** Android's tablets turn the screen also where a page has locked it, and many are built to lie on their side. */
const screenAngle = () => (platformName === 'android' ? system().screenAngle() : 0);

/** Tells how the device is held against what its screen shows, at once and with each change. */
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
