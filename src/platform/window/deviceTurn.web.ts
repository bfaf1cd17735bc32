import { type DeviceTurn, turnFrom } from '../internal/media/turn';

export type { DeviceTurn } from '../internal/media/turn';

const GRAVITY = 9.81;

/**
 * Tells how the device is held, at once and with each change, while the page itself stays upright. Most browsers turn
 * the page with the device; what counts is the turn that they leave.
 */
export const onDeviceTurn = (listener: (turn: DeviceTurn) => void): (() => void) => {
  let turn: DeviceTurn = 'PORTRAIT';
  const hear = ({ accelerationIncludingGravity: force }: DeviceMotionEvent) => {
    if (!force || force.x === null || force.y === null) return;
    const page = ((screen.orientation?.angle ?? 0) * Math.PI) / 180;
    const [x, y] = [force.x / GRAVITY, force.y / GRAVITY];
    const now = turnFrom(x * Math.cos(page) - y * Math.sin(page), x * Math.sin(page) + y * Math.cos(page), turn);
    if (now === turn) return;
    turn = now;
    listener(turn);
  };
  window.addEventListener('devicemotion', hear);
  return () => window.removeEventListener('devicemotion', hear);
};
