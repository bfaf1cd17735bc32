/*
 * Draws a named icon as a single stroked path. The table of shapes is the only source: its keys
 * form the type of the names, and the component looks up the path by name.
 */
import Svg, { Path } from 'react-native-svg';

/** Drawn on 24 by 24 points. */
const shapes = {
  bluetooth: 'm7 7 10 10-5 5V2l5 5L7 17',
  microphone: 'M12 19v3M19 10v2a7 7 0 0 1-14 0v-2M12 2a3 3 0 0 1 3 3v7a3 3 0 0 1-6 0V5a3 3 0 0 1 3-3',
  microphoneOff:
    'M12 19v3M15 9.34V5a3 3 0 0 0-5.68-1.33M16.95 16.95A7 7 0 0 1 5 12v-2M18.89 13.23A7 7 0 0 0 19 12v-2M2 2l20 20M9 9v3a3 3 0 0 0 5.12 2.12',
  video:
    'm16 13 5.223 3.482a.5.5 0 0 0 .777-.416V7.87a.5.5 0 0 0-.752-.432L16 10.5M4 6h10a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2',
  videoOff:
    'M10.66 6H14a2 2 0 0 1 2 2v2.5l5.248-3.062A.5.5 0 0 1 22 7.87v8.196M16 16a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2h2M2 2l20 20',
  record: 'M12 2a10 10 0 0 1 0 20 10 10 0 0 1 0-20M12 8a4 4 0 0 1 0 8 4 4 0 0 1 0-8',
  stop: 'M12 2a10 10 0 0 1 0 20 10 10 0 0 1 0-20M9 9h6v6H9z',
  camera:
    'M13.997 4a2 2 0 0 1 1.76 1.05l.486.9A2 2 0 0 0 18.003 7H20a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2h1.997a2 2 0 0 0 1.759-1.048l.489-.904A2 2 0 0 1 10.004 4zM12 10a3 3 0 0 1 0 6 3 3 0 0 1 0-6',
  people: 'M18 21a8 8 0 0 0-16 0M10 3a5 5 0 0 1 0 10 5 5 0 0 1 0-10M22 20c0-3.37-2-6.5-4-8a5 5 0 0 0-.45-8.3',
  fullScreen: 'M8 3H5a2 2 0 0 0-2 2v3M21 8V5a2 2 0 0 0-2-2h-3M3 16v3a2 2 0 0 0 2 2h3M16 21h3a2 2 0 0 0 2-2v-3',
};

/**
 * Derived from the table, so a new shape is a valid name at once, and using a removed one fails
 * the type check.
 */
export type LineIconName = keyof typeof shapes;

interface Props {
  name: LineIconName;
  /**
   * Colours only the line. There is no fill, so closed shapes stay hollow.
   */
  color: string;
  /**
   * Scales the line as well: its width of 2 belongs to the 24-point grid, so a size of 48 draws it
   * 4 points wide.
   */
  size?: number;
}

/** An icon that changes its colour with what it stands for. */
export const LineIcon = ({ name, color, size = 24 }: Props) => (
  <Svg width={size} height={size} viewBox="0 0 24 24">
    <Path d={shapes[name]} stroke={color} strokeWidth={2} strokeLinecap="round" strokeLinejoin="round" fill="none" />
  </Svg>
);
