import { Accelerometer } from 'expo-sensors';
import { platformName } from '../client';
import { type DeviceTurn, turnFrom } from '../internal/media/turn';

export type { DeviceTurn } from '../internal/media/turn';

/** iOS reports the pull of the earth, Android the force against it. */
const sign = platformName === 'ios' ? -1 : 1;

/** Tells how the device is held, at once and with each change, while the screen itself stays upright. */
export const onDeviceTurn = (listener: (turn: DeviceTurn) => void): (() => void) => {
  let turn: DeviceTurn = 'PORTRAIT';
  Accelerometer.setUpdateInterval(200);
  const subscription = Accelerometer.addListener(({ x, y }) => {
    const now = turnFrom(sign * x, sign * y, turn);
    if (now === turn) return;
    turn = now;
    listener(turn);
  });
  return () => subscription.remove();
};
