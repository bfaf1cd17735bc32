import {
  Box3,
  type Color,
  Group,
  type Material,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  type Ray,
  Vector3,
} from 'three';
import { ElementMesh, type Piece, type Range } from './ElementMesh';
import { withEdges } from './edges';

/** What a model says about an element, as its nodes carry it. */
export interface ElementInfo {
  elementId: string;
  name?: string;
  levelName?: string;
  categoryId?: string;
  specialty?: string;
  systemType?: string;
}

export interface ModelElement extends ElementInfo {
  fileId: string;
  sceneId: string;
  box: Box3;
  parts: { range: Range; colour: Color }[];
  isShown: boolean;
}

export interface LoadedFile {
  fileId: string;
  sceneId: string;
  scene: Object3D;
}

type OwnedPiece = Piece & { element: ModelElement; isGlass: boolean };

const firstMaterial = (material: Material | Material[]) =>
  (Array.isArray(material) ? material[0] : material) as MeshStandardMaterial;

const infoOf = (node: Object3D | null): ElementInfo | undefined =>
  node ? (node.userData.elementId ? (node.userData as ElementInfo) : infoOf(node.parent)) : undefined;

/** The elements of some models: each can be hidden, coloured and hit by itself. */
export class ModelElements {
  readonly group = new Group();
  readonly all: ModelElement[] = [];
  readonly bounds = new Box3();
  private readonly meshes: ElementMesh[] = [];
  private readonly byId = new Map<string, ModelElement>();

  constructor(files: LoadedFile[]) {
    const pieces = files.flatMap((file) => this.readFile(file));
    this.add(
      pieces.filter(({ isGlass }) => !isGlass),
      1,
    );
    this.add(
      pieces.filter(({ isGlass }) => isGlass),
      0.4,
    );
    for (const { box } of this.all) this.bounds.union(box);
  }

  private readFile({ fileId, sceneId, scene }: LoadedFile): OwnedPiece[] {
    const known = new Map<string, ModelElement>();
    const shapes = new Map<string, Piece['shape']>();
    const pieces: OwnedPiece[] = [];
    scene.updateMatrixWorld(true);
    scene.traverse((node) => {
      if (!(node instanceof Mesh)) return;
      const info = infoOf(node) ?? { elementId: '' };
      const element = known.get(info.elementId) ?? {
        ...info,
        fileId,
        sceneId,
        box: new Box3(),
        parts: [],
        isShown: true,
      };
      if (!known.has(info.elementId)) this.all.push(element);
      if (!this.byId.has(info.elementId)) this.byId.set(info.elementId, element);
      known.set(info.elementId, element);
      element.box.expandByObject(node);
      const { uuid } = node.geometry;
      const shape = shapes.get(uuid) ?? withEdges(node.geometry);
      shapes.set(uuid, shape);
      const { color: colour, opacity } = firstMaterial(node.material);
      pieces.push({ shape, matrix: node.matrixWorld, colour, element, isGlass: opacity < 1 });
    });
    return pieces;
  }

  private add(pieces: OwnedPiece[], opacity: number): void {
    if (!pieces.length) return;
    const mesh = new ElementMesh(pieces, opacity);
    for (const [index, { element, colour }] of pieces.entries()) {
      element.parts.push({ range: mesh.ranges[index] as Range, colour });
    }
    this.meshes.push(mesh);
    this.group.add(mesh);
  }

  find(elementId: string | undefined): ModelElement | undefined {
    return elementId ? this.byId.get(String(elementId)) : undefined;
  }

  show(isShown: (element: ModelElement) => boolean): void {
    for (const element of this.all) element.isShown = isShown(element);
    const ranges = this.all.flatMap((element) => (element.isShown ? element.parts.map(({ range }) => range) : []));
    for (const mesh of this.meshes) mesh.draw(ranges.filter((range) => range.mesh === mesh));
  }

  /** Without a colour an element gets its own back. */
  colour(element: ModelElement, colour?: Color): void {
    for (const { range, colour: own } of element.parts) range.mesh.colour(range, colour ?? own);
  }

  cornersOf({ parts }: ModelElement): Vector3[] {
    return parts.flatMap(({ range }) => {
      const corners = range.mesh.shapeOf(range).getAttribute('position');
      return Array.from({ length: corners.count }, (_, index) => new Vector3().fromBufferAttribute(corners, index));
    });
  }

  /** The first element that a ray meets, and where. */
  hit(ray: Ray): { element: ModelElement; point: Vector3 } | undefined {
    let nearest: { element: ModelElement; point: Vector3; distance: number } | undefined;
    const entry = new Vector3();
    for (const element of this.all) {
      if (!element.isShown || !ray.intersectBox(element.box, entry)) continue;
      for (const { range } of element.parts) {
        const point = range.mesh.meet(range, ray);
        const distance = point ? ray.origin.distanceTo(point) : Number.POSITIVE_INFINITY;
        if (point && distance < (nearest?.distance ?? Number.POSITIVE_INFINITY)) nearest = { element, point, distance };
      }
    }
    return nearest;
  }

  dispose(): void {
    for (const mesh of this.meshes) mesh.dispose();
  }
}
