/** How the device is held against what its screen shows: left side down, right side down, or upright. */
export type DeviceTurn = 'PORTRAIT' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT';

/**
 * Reads the turn from the force that holds the device up, in its own axes (x to the right, y to the top, 1 when at
 * rest), and from the degrees by which the screen has turned with the device. Lying flat or between two turns it keeps
 * the one before.
 */
export const turnFrom = (x: number, y: number, before: DeviceTurn, screenAngle = 0): DeviceTurn => {
  if (Math.hypot(x, y) < 0.5) return before;
  const held = (Math.atan2(x, y) * 180) / Math.PI;
  const angle = ((held - screenAngle + 540) % 360) - 180;
  if (Math.abs(angle) < 35 || Math.abs(angle) > 145) return 'PORTRAIT';
  if (Math.abs(angle) < 55 || Math.abs(angle) > 125) return before;
  return angle > 0 ? 'LANDSCAPE-LEFT' : 'LANDSCAPE-RIGHT';
};
