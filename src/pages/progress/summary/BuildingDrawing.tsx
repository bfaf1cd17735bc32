import Svg, { Path } from 'react-native-svg';
import { color } from '#/core/tokens';
import type { FloorProgressRow } from '#/services/progress';
import { isUnderground } from '../floors/groupFloors';

const WIDTH = 46;
const MIDDLE = WIDTH / 2;
/** How much lower the front corner of a floor is than its sides. */
const SLOPE = 7;
/** How far the ground extends beyond the building. */
const MARGIN = 7;
const DEPTH = 9;
const underground = 4;

/** The two visible walls of the floors below `top`, as a path from corner to corner. */
const walls = (top: number, height: number) =>
  `M0,${top}L${MIDDLE},${top + SLOPE}L${WIDTH},${top}v${height}L${MIDDLE},${top + SLOPE + height}L0,${top + height}Z`;

const plate = (y: number, reach = 0) => {
  const slope = SLOPE * (1 + (2 * reach) / WIDTH);
  return `M${-reach},${y}L${MIDDLE},${y - slope}L${WIDTH + reach},${y}L${MIDDLE},${y + slope}Z`;
};

interface Props<Floor> {
  /** From the top down. */
  floors: readonly Floor[];
  colourOf: (floor: Floor) => string;
  floorHeight: number;
}

/**
 * A building seen from its corner. Floors of one colour form one shape, so that high buildings render as fast as low
 * ones.
 */
export function BuildingDrawing<Floor extends FloorProgressRow>({ floors, colourOf, floorHeight }: Props<Floor>) {
  const above = floors.filter((floor) => !isUnderground(floor));
  const below = floors.filter(isUnderground);
  const ground = SLOPE + above.length * floorHeight;
  const shapes = new Map<string, string>();
  const add = (floor: Floor, top: number, height: number) => {
    const tint = colourOf(floor);
    shapes.set(tint, (shapes.get(tint) ?? '') + walls(top, height));
  };
  const draw = () => {
    const drawn = [...shapes].map(([tint, path]) => <Path key={tint} d={path} fill={tint} />);
    shapes.clear();
    return drawn;
  };
  const edges = (count: number, top: number, height: number) =>
    Array.from({ length: count }, (_, index) => {
      const y = top + index * height;
      return `M0,${y}L${MIDDLE},${y + SLOPE}L${WIDTH},${y}`;
    }).join('');
  const shade = (top: number, height: number) =>
    `M${MIDDLE},${top + SLOPE}L${WIDTH},${top}v${height}L${MIDDLE},${top + SLOPE + height}Z`;

  const cellar = ground + DEPTH;
  for (const [index, floor] of below.entries()) add(floor, cellar + index * underground, underground);
  const cellars = draw();
  for (const [index, floor] of above.entries()) add(floor, SLOPE + index * floorHeight, floorHeight);
  const storeys = draw();
  const height = cellar + below.length * underground + SLOPE + 1;
  return (
    <Svg width={WIDTH + 2 * MARGIN} height={height} viewBox={`${-MARGIN} 0 ${WIDTH + 2 * MARGIN} ${height}`}>
      {cellars}
      <Path d={edges(below.length, cellar, underground)} fill="none" stroke={color.white} strokeWidth={0.6} />
      <Path d={plate(ground, MARGIN)} fill="#C9D2DC" />
      {storeys}
      <Path
        d={edges(above.length, SLOPE, floorHeight)}
        fill="none"
        stroke={color.white}
        strokeWidth={floorHeight / 8}
      />
      <Path d={shade(SLOPE, ground - SLOPE)} fill={color.black} fillOpacity={0.12} />
      <Path d={plate(SLOPE)} fill="#EEF2F6" stroke="#AEB9C5" strokeWidth={0.6} />
    </Svg>
  );
}

/** The position in the drawing of the top of the floor `count`, counted from the ground. */
export const levelOf = (above: number, count: number, floorHeight: number): number =>
  SLOPE + (above - count) * floorHeight;
