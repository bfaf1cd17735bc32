import { type DeviceTurn, turnFrom } from '../internal/media/turn';

export type { DeviceTurn } from '../internal/media/turn';

const GRAVITY = 9.81;

/** Calls `listener` when the way the device is held, relative to what its screen shows, changes. */
export const onDeviceTurn = (listener: (turn: DeviceTurn) => void): (() => void) => {
  let turn: DeviceTurn = 'PORTRAIT';
  const onMotion = ({ accelerationIncludingGravity: force }: DeviceMotionEvent) => {
    if (!force || force.x === null || force.y === null) return;
    const now = turnFrom(force.x / GRAVITY, force.y / GRAVITY, turn, screen.orientation?.angle);
    if (now === turn) return;
    turn = now;
    listener(turn);
  };
  window.addEventListener('devicemotion', onMotion);
  return () => window.removeEventListener('devicemotion', onMotion);
};
