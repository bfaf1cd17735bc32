import { type ModelElement, materials, type Solid } from '../data/models/elements';

type Triple = [number, number, number];

interface Shape {
  positions: Triple[];
  normals: Triple[];
  triangles: Triple[];
}

/** A cube with sides of 1 around the origin. */
function cube(): Shape {
  const shape: Shape = { positions: [], normals: [], triangles: [] };
  for (const axis of [0, 1, 2]) {
    for (const side of [-1, 1]) {
      const point = (a: number, b: number): Triple => {
        const place: Triple = [0, 0, 0];
        place[axis] = side / 2;
        place[(axis + 1) % 3] = (a * side) / 2;
        place[(axis + 2) % 3] = b / 2;
        return place;
      };
      const first = shape.positions.length;
      shape.positions.push(point(-1, -1), point(1, -1), point(1, 1), point(-1, 1));
      const normal: Triple = [0, 0, 0];
      normal[axis] = side;
      shape.normals.push(normal, normal, normal, normal);
      shape.triangles.push([first, first + 1, first + 2], [first, first + 2, first + 3]);
    }
  }
  return shape;
}

/** A tube of length and width 1 along x; its ends hide in walls, so that they stay open. */
function tube(sides = 12): Shape {
  const shape: Shape = { positions: [], normals: [], triangles: [] };
  for (let index = 0; index <= sides; index++) {
    const angle = (index / sides) * 2 * Math.PI;
    const [y, z] = [Math.cos(angle), Math.sin(angle)];
    shape.positions.push([-0.5, y / 2, z / 2], [0.5, y / 2, z / 2]);
    shape.normals.push([0, y, z], [0, y, z]);
    const first = index * 2;
    if (index < sides) shape.triangles.push([first, first + 1, first + 3], [first, first + 3, first + 2]);
  }
  return shape;
}

const half = Math.SQRT1_2;

/** Turns that lay a tube along x, y or z. */
const turns: [number, number, number, number][] = [
  [0, 0, 0, 1],
  [0, 0, half, half],
  [0, -half, 0, half],
];

function placed({ shape, min, max }: Solid) {
  const size = min.map((value, axis) => (max[axis] as number) - value) as Triple;
  const translation = min.map((value, axis) => value + (size[axis] as number) / 2);
  if (shape === 'box') return { translation, scale: size };
  const along = size.indexOf(Math.max(...size));
  const width = Math.min(...size);
  return { translation, rotation: turns[along], scale: [Math.max(...size), width, width] };
}

const floats = 5126;
const shorts = 5123;

/**
 * The elements as a binary glTF. Each solid is the cube or the tube, stretched; what an element is stands with its node.
 */
export function glb(elements: ModelElement[]): Buffer {
  const parts: Buffer[] = [];
  const bufferViews: object[] = [];
  const accessors: object[] = [];
  const add = (values: Triple[], isIndex: boolean) => {
    const data = Buffer.from((isIndex ? Uint16Array : Float32Array).from(values.flat()).buffer);
    const byteOffset = parts.reduce((sum, part) => sum + part.length, 0);
    parts.push(data, Buffer.alloc(-data.length & 3));
    bufferViews.push({ buffer: 0, byteOffset, byteLength: data.length, target: isIndex ? 34963 : 34962 });
    const ends = (pick: 'min' | 'max') =>
      [0, 1, 2].map((axis) => Math[pick](...values.map((one) => one[axis] as number)));
    accessors.push({
      bufferView: bufferViews.length - 1,
      componentType: isIndex ? shorts : floats,
      count: isIndex ? values.length * 3 : values.length,
      type: isIndex ? 'SCALAR' : 'VEC3',
      ...(!isIndex && { min: ends('min'), max: ends('max') }),
    });
    return accessors.length - 1;
  };
  const shapes = { box: cube(), pipe: tube() };
  const geometry = Object.fromEntries(
    Object.entries(shapes).map(([name, { positions, normals, triangles }]) => [
      name,
      { attributes: { POSITION: add(positions, false), NORMAL: add(normals, false) }, indices: add(triangles, true) },
    ]),
  );

  const materialNames = Object.keys(materials);
  const meshes: object[] = [];
  const meshIds = new Map<string, number>();
  const meshOf = ({ shape, material }: Solid) => {
    const key = `${shape} ${material}`;
    const known = meshIds.get(key);
    if (known !== undefined) return known;
    meshes.push({ primitives: [{ ...geometry[shape], material: materialNames.indexOf(material) }] });
    meshIds.set(key, meshes.length - 1);
    return meshes.length - 1;
  };

  const nodes: object[] = [];
  const node = (value: object) => nodes.push(value) - 1;
  const children = elements.map(({ id, name, level, specialty, category, family, type, system, solids }) => {
    const extras = {
      elementId: id,
      name,
      levelName: level,
      specialty,
      categoryId: category[0],
      family,
      familyType: type,
      ...(system !== undefined && { systemType: system }),
    };
    const [only, ...more] = solids;
    if (only && !more.length) return node({ name, extras, mesh: meshOf(only), ...placed(only) });
    const inner = solids.map((solid) => node({ mesh: meshOf(solid), ...placed(solid) }));
    return node({ name, extras, children: inner });
  });
  // Models stand with z upwards, this format with y.
  const root = node({ rotation: [-half, 0, 0, half], children });

  const binary = Buffer.concat(parts);
  const json = Buffer.from(
    JSON.stringify({
      asset: { version: '2.0' },
      scene: 0,
      scenes: [{ nodes: [root] }],
      nodes,
      meshes,
      materials: Object.entries(materials).map(([name, baseColorFactor]) => ({
        name,
        pbrMetallicRoughness: { baseColorFactor, metallicFactor: 0 },
        ...(baseColorFactor[3] < 1 && { alphaMode: 'BLEND' }),
      })),
      buffers: [{ byteLength: binary.length }],
      bufferViews,
      accessors,
    }),
  );
  const chunk = (type: string, data: Buffer, filling: string) => {
    const body = Buffer.concat([data, Buffer.alloc(-data.length & 3, filling)]);
    const head = Buffer.alloc(8);
    head.writeUInt32LE(body.length);
    head.write(type, 4, 'latin1');
    return Buffer.concat([head, body]);
  };
  const chunks = [chunk('JSON', json, ' '), chunk('BIN\0', binary, '\0')];
  const head = Buffer.alloc(12);
  head.write('glTF', 'latin1');
  head.writeUInt32LE(2, 4);
  head.writeUInt32LE(12 + chunks.reduce((sum, one) => sum + one.length, 0), 8);
  return Buffer.concat([head, ...chunks]);
}
