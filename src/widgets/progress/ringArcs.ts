interface Point {
  x: number;
  y: number;
}

/** A clockwise arc of at most half a circle. */
const arc = (from: Point, radius: number, to: Point) =>
  `M${from.x},${from.y} A${radius},${radius} 0 0,1 ${to.x},${to.y}`;

const rounded = (value: number) => Number(value.toFixed(3));

interface Ring {
  /** The two halves of the full circle. */
  base: string[];
  /** One arc up to 180 degrees, two arcs above. Empty without progress. */
  progress: string[];
}

/** The arcs of a progress ring that starts at the top. Null while the total is unknown. */
export function ringArcs(outerRadius: number, lineWidth: number, progress: number, total: number): Ring | null {
  if (outerRadius < 0) throw new Error(' radius must >0');
  const degrees = (360 * progress) / total;
  if (!Number.isFinite(degrees)) return null;

  const radius = outerRadius - lineWidth;
  const at = (angle: number): Point => ({
    x: rounded(outerRadius + radius * Math.sin((angle * Math.PI) / 180)),
    y: rounded(outerRadius - radius * Math.cos((angle * Math.PI) / 180)),
  });
  const [top, bottom] = [at(0), at(180)];
  const arcs: string[] = [];
  if (degrees > 0) arcs.push(arc(top, radius, at(Math.min(degrees, 180))));
  if (degrees > 180) arcs.push(arc(bottom, radius, at(Math.min(degrees, 360))));
  return { base: [arc(top, radius, bottom), arc(bottom, radius, top)], progress: arcs };
}
