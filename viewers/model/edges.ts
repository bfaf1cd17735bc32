import { type BufferGeometry, Float32BufferAttribute, Vector3 } from 'three';

const bend = Math.cos((25 * Math.PI) / 180);

/**
 * Gives each corner its distance to the three sides of its triangle, so that the material can draw a line where a shape
 * has an edge. Sides between faces that lie in one plane, or nearly so, get none.
 */
export function withEdges(source: BufferGeometry): BufferGeometry {
  const shape = source.index ? source.toNonIndexed() : source.clone();
  for (const name of Object.keys(shape.attributes)) {
    if (name !== 'position' && name !== 'normal') shape.deleteAttribute(name);
  }
  if (!shape.getAttribute('normal')) shape.computeVertexNormals();
  const positions = shape.getAttribute('position');
  const corner = (index: number) => new Vector3().fromBufferAttribute(positions, index);
  const key = (point: Vector3) =>
    point
      .toArray()
      .map((value) => Math.round(value * 1e4))
      .join(' ');

  const sides = new Map<string, { facing: Vector3; at: number }[]>();
  for (let first = 0; first < positions.count; first += 3) {
    const corners = [0, 1, 2].map((index) => corner(first + index)) as [Vector3, Vector3, Vector3];
    const [a, b, c] = corners;
    const facing = b.clone().sub(a).cross(c.clone().sub(a)).normalize();
    const keys = corners.map(key);
    for (const opposite of [0, 1, 2]) {
      const side = keys
        .filter((_, index) => index !== opposite)
        .sort()
        .join('/');
      sides.set(side, [...(sides.get(side) ?? []), { facing, at: first + opposite }]);
    }
  }

  const distances = new Float32Array(positions.count * 3);
  for (let index = 0; index < positions.count; index++) distances[index * 3 + (index % 3)] = 1;
  for (const [one, other] of sides.values()) {
    if (!one || !other || one.facing.dot(other.facing) < bend) continue;
    for (const { at } of [one, other]) {
      const first = at - (at % 3);
      for (const index of [first, first + 1, first + 2]) distances[index * 3 + (at % 3)] = 1;
    }
  }
  shape.setAttribute('edge', new Float32BufferAttribute(distances, 3));
  return shape;
}
