import { BufferAttribute, BufferGeometry, type Color, Matrix3, type Matrix4, Mesh, type Ray, Vector3 } from 'three';
import { elementMaterial } from './material';

/** The corners of one piece, as they lie among all others. */
export interface Range {
  mesh: ElementMesh;
  first: number;
  count: number;
}

export interface Piece {
  shape: BufferGeometry;
  matrix: Matrix4;
  colour: Color;
}

/**
 * Many pieces drawn at one go, which takes a phone a third of the time that it needs to draw them one by one. Hidden
 * pieces are left out of the list of corners.
 */
export class ElementMesh extends Mesh<BufferGeometry> {
  readonly ranges: Range[] = [];
  private readonly corners: BufferAttribute;
  private readonly colours: BufferAttribute;

  constructor(pieces: Piece[], opacity: number) {
    super(new BufferGeometry(), elementMaterial(opacity));
    const count = pieces.reduce((sum, { shape }) => sum + shape.getAttribute('position').count, 0);
    this.corners = new BufferAttribute(new Float32Array(count * 3), 3);
    this.colours = new BufferAttribute(new Uint8Array(count * 4), 4, true);
    const normals = new BufferAttribute(new Int8Array(count * 4), 4, true);
    const edges = new BufferAttribute(new Uint8Array(count * 4), 4, true);

    const [point, normalMatrix] = [new Vector3(), new Matrix3()];
    let at = 0;
    for (const { shape, matrix, colour } of pieces) {
      const { position, normal, edge } = shape.attributes as Record<string, BufferAttribute>;
      if (!position || !normal || !edge) continue;
      normalMatrix.getNormalMatrix(matrix);
      for (let index = 0; index < position.count; index++) {
        point.fromBufferAttribute(position, index).applyMatrix4(matrix);
        this.corners.setXYZ(at + index, point.x, point.y, point.z);
        point.fromBufferAttribute(normal, index).applyMatrix3(normalMatrix).normalize();
        normals.setXYZ(at + index, point.x, point.y, point.z);
        edges.setXYZ(at + index, edge.getX(index), edge.getY(index), edge.getZ(index));
      }
      const range = { mesh: this, first: at, count: position.count };
      this.ranges.push(range);
      this.colour(range, colour);
      at += position.count;
    }
    const { geometry } = this;
    geometry.setAttribute('position', this.corners);
    geometry.setAttribute('normal', normals);
    geometry.setAttribute('color', this.colours);
    geometry.setAttribute('edge', edges);
    geometry.setIndex(new BufferAttribute(new Uint32Array(count), 1));
    geometry.computeBoundingSphere();
    this.draw(this.ranges);
  }

  draw(ranges: readonly Range[]): void {
    const index = this.geometry.index as BufferAttribute;
    let at = 0;
    for (const { first, count } of ranges) {
      for (let corner = first; corner < first + count; corner++) index.array[at++] = corner;
    }
    index.needsUpdate = true;
    this.geometry.setDrawRange(0, at);
  }

  colour({ first, count }: Range, { r, g, b }: Color): void {
    for (let corner = first; corner < first + count; corner++) this.colours.setXYZW(corner, r, g, b, 1);
    this.colours.needsUpdate = true;
  }

  /** A piece by itself. */
  shapeOf({ first, count }: Range): BufferGeometry {
    const own = this.corners.array.slice(first * 3, (first + count) * 3);
    return new BufferGeometry().setAttribute('position', new BufferAttribute(own, 3));
  }

  /** Where a ray first meets a piece. */
  meet({ first, count }: Range, ray: Ray): Vector3 | undefined {
    const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
    let nearest: Vector3 | undefined;
    for (let corner = first; corner < first + count; corner += 3) {
      a.fromBufferAttribute(this.corners, corner);
      b.fromBufferAttribute(this.corners, corner + 1);
      c.fromBufferAttribute(this.corners, corner + 2);
      const point = ray.intersectTriangle(a, b, c, true, new Vector3());
      if (point && (!nearest || ray.origin.distanceTo(point) < ray.origin.distanceTo(nearest))) nearest = point;
    }
    return nearest;
  }

  dispose(): void {
    this.geometry.dispose();
    (this.material as ReturnType<typeof elementMaterial>).dispose();
  }
}
