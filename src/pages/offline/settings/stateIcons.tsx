/*
 * Draws the queue icons as SVG lines from lists of points. All but the tick are laid out on a grid
 * of 36 units, which `inSize` scales before `Strokes` joins the points into one path. Stroke
 * widths are not scaled, so small icons look relatively bolder.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { AppTheme } from '#/core/theme';

interface Props {
  radius?: number | string;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

type Point = [x: number, y: number];

interface Drawing extends Props {
  strokeWidth: number;
  /** Lines, each given by its points. */
  strokes: Point[][];
}

/**
 * Each line begins with its own M, so separate lines are not connected: the points 1,2 and 3,4
 * become `M1 2L3 4`.
 */
const Strokes = ({ radius, strokeWidth, strokes, color = AppTheme.primaryColor, style }: Drawing) => (
  <View style={style}>
    <Svg width={2 * Number(radius)} height={2 * Number(radius)}>
      <Path
        d={strokes.map((points) => `M${points.map((point) => point.join(' ')).join('L')}`).join('')}
        fill="none"
        stroke={color}
        strokeWidth={strokeWidth}
      />
    </Svg>
  </View>
);

/** Scales lines from a grid of 36 units to the size of the icon. */
const inSize = (radius: number | string, strokes: Point[][]): Point[][] => {
  // A radius of 18 keeps the grid as it is. With 9 the unit is 0.5, and the point 8,32 moves to
  // 4,16.
  const unit = Number(radius) / 18;
  return strokes.map((points) => points.map(([x, y]): Point => [x * unit, y * unit]));
};

/** A tick. @public */
export const IconFinished = ({ radius = 20, ...look }: Props) => {
  // The tick has a grid of 20 units. Radius 20 gives unit 2 and the points 1,20, then 15,34, then
  // 40,7.
  const unit = Number(radius) / 10;
  const tick: Point[] = [
    [1, 10 * unit],
    [7 * unit + 1, 17 * unit],
    [20 * unit, 3 * unit + 1],
  ];
  return <Strokes {...look} radius={radius} strokeWidth={2} strokes={[tick]} />;
};

const bars: Point[][] = [8, 27].map((x) => [
  [x, 2],
  [x, 32],
]);
export const IconRunning = ({ radius = 18, ...look }: Props) => (
  <Strokes {...look} radius={radius} strokeWidth={2} strokes={inSize(radius, bars)} />
);

/**
 * A shaft and a head, centred on x = 18. For `arrow(1, 36, 23, 13)` the head runs from 5,23
 * through the tip 18,36 to 31,23.
 */
const arrow = (top: number, tip: number, wings: number, reach: number): Point[][] => [
  [
    [18, top],
    [18, tip],
  ],
  [
    [18 - reach, wings],
    [18, tip],
    [18 + reach, wings],
  ],
];
export const IconStoped = ({ radius = 18, ...look }: Props) => (
  <Strokes {...look} radius={radius} strokeWidth={1.5} strokes={inSize(radius, arrow(1, 36, 23, 13))} />
);

const line: Point[] = [
  [5, 35],
  [31, 35],
];
/** An arrow that points down to a line. */
export const IconPending = ({ radius = 18, ...look }: Props) => (
  <Strokes {...look} radius={radius} strokeWidth={1.5} strokes={inSize(radius, [...arrow(1, 30, 18, 11), line])} />
);
