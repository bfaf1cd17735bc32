import { drawnFloors, modelOf } from '../data/models';
import { boundsOf, materials, type Solid } from '../data/models/elements';
import { fittingsOf } from '../data/models/fittings';
import { levelsOf } from '../data/models/house';
import { structureOf } from '../data/models/structure';
import { type Colour, png } from '../pictures';

/** A face in the picture: its position in metres, and its distance from the viewer. */
interface Face {
  left: number;
  right: number;
  bottom: number;
  top: number;
  near: number;
  fill: Colour;
}

const [width, height] = [320, 240];
const line: Colour = [70, 82, 98];

const colourOf = ({ material }: Solid): Colour => {
  const [red, green, blue] = materials[material].map((value) => Math.round(255 * value ** (1 / 2.2)));
  return [red ?? 0, green ?? 0, blue ?? 0];
};

/** Paints the faces in the largest size that fits, from back to front. */
function paint(faces: Face[], ground: Colour): Buffer {
  const end = (pick: 'min' | 'max', side: keyof Omit<Face, 'fill'>) => Math[pick](...faces.map((face) => face[side]));
  const [left, right, bottom, top] = [end('min', 'left'), end('max', 'right'), end('min', 'bottom'), end('max', 'top')];
  const scale = Math.min((width - 40) / (right - left), (height - 30) / (top - bottom));
  const across = (x: number) => Math.round(width / 2 + (x - (left + right) / 2) * scale);
  const down = (y: number) => Math.round(height / 2 - (y - (bottom + top) / 2) * scale);
  const pixels: Colour[] = Array(width * height).fill(ground);
  for (const face of faces.sort((a, b) => a.near - b.near)) {
    const [x1, x2, y1, y2] = [across(face.left), across(face.right), down(face.top), down(face.bottom)];
    for (let y = y1; y <= y2; y++) {
      for (let x = x1; x <= x2; x++) {
        pixels[y * width + x] = x === x1 || x === x2 || y === y1 || y === y2 ? line : face.fill;
      }
    }
  }
  return png(width, height, (x, y) => pixels[y * width + x] as Colour);
}

const fromStreet = (solid: Solid): Face => {
  const { min, max } = boundsOf([solid]);
  return { left: min.x, right: max.x, bottom: min.z, top: max.z, near: -min.y, fill: colourOf(solid) };
};

const fromAbove = (solid: Solid): Face => {
  const { min, max } = boundsOf([solid]);
  return { left: min.x, right: max.x, bottom: min.y, top: max.y, near: max.z, fill: colourOf(solid) };
};

const made = new Map<string, Buffer>();

/** The thumbnail of a demo model or drawing. Undefined for any other file. */
export function thumbnailOf(demo: string): Buffer | undefined {
  const known = made.get(demo);
  if (known) return known;
  const drawn = drawnFloors[demo];
  const model = modelOf(demo);
  let picture: Buffer | undefined;
  if (model)
    picture = paint(
      model.elements.flatMap(({ solids }) => solids.map(fromStreet)),
      [232, 238, 245],
    );
  if (drawn) {
    const [house, floor] = drawn;
    const level = levelsOf(house)[Math.max(0, floor - 1)];
    const wanted = floor ? ['wall', 'column', 'partition', 'stairs'] : ['column'];
    const elements = [...structureOf(house), ...fittingsOf(house)].filter(
      (one) => one.level === level?.name && wanted.includes(one.category[0]),
    );
    picture = paint(
      elements.flatMap(({ solids }) => solids.map(fromAbove)),
      [255, 255, 255],
    );
  }
  if (picture) made.set(demo, picture);
  return picture;
}
