/** How the device is held relative to what its screen shows: left side down, right side down, or upright. */
export type DeviceTurn = 'PORTRAIT' | 'LANDSCAPE-LEFT' | 'LANDSCAPE-RIGHT';

/**
 * Derives the orientation from the accelerometer (x to the right, y to the top, 1 at rest) and from the angle by which
 * the screen has rotated. If the device lies flat or between two orientations, the previous one stays.
 */
export const turnFrom = (x: number, y: number, before: DeviceTurn, screenAngle = 0): DeviceTurn => {
  if (Math.hypot(x, y) < 0.5) return before;
  const held = (Math.atan2(x, y) * 180) / Math.PI;
  const angle = ((held - screenAngle + 540) % 360) - 180;
  if (Math.abs(angle) < 35 || Math.abs(angle) > 145) return 'PORTRAIT';
  if (Math.abs(angle) < 55 || Math.abs(angle) > 125) return before;
  return angle > 0 ? 'LANDSCAPE-LEFT' : 'LANDSCAPE-RIGHT';
};
