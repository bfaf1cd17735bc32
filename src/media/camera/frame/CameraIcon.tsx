/*
 * Draws the camera's icons as single white SVG paths on a 24 by 24 grid, scaled to the shared icon
 * size.
 */
import Svg, { Path } from 'react-native-svg';
import { color, size } from '#/core/tokens';

const shapes = {
  torchOff:
    'M4 14a1 1 0 0 1-.78-1.63l9.9-10.2a.5.5 0 0 1 .86.46l-1.92 6.02A1 1 0 0 0 13 10h7a1 1 0 0 1 .78 1.63l-9.9 10.2a.5.5 0 0 1-.86-.46l1.92-6.02A1 1 0 0 0 11 14z',
  switch: 'M3 12a9 9 0 0 1 15-6.7L21 8M21 3v5h-5M21 12a9 9 0 0 1-15 6.7L3 16M3 21v-5h5',
};

/** `torchOn` is the shape of `torchOff`, filled. */
type CameraIconName = 'torchOff' | 'torchOn' | 'switch';

/** Icons that only the camera uses. */
export function CameraIcon({ name }: { name: CameraIconName }) {
  // There is no entry for torchOn in shapes, so the lookup must not run for it. Its outline is
  // that of torchOff, with the inside filled.
  const lit = name === 'torchOn';
  return (
    <Svg width={size.icon} height={size.icon} viewBox="0 0 24 24">
      <Path
        d={lit ? shapes.torchOff : shapes[name]}
        stroke={color.white}
        strokeWidth={2}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill={lit ? color.white : 'none'}
      />
    </Svg>
  );
}
