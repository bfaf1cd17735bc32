import type { Object3D } from 'three';
import {
  BatchedMesh,
  Box3,
  type Color,
  Group,
  type Material,
  type Matrix4,
  Mesh,
  type MeshStandardMaterial,
} from 'three';
import { withEdges } from './edges';
import { elementMaterial } from './material';

/** What a model says about an element, as its nodes carry it. */
export interface ElementInfo {
  elementId: string;
  name?: string;
  levelName?: string;
  categoryId?: string;
  specialty?: string;
  systemType?: string;
}

interface Part {
  batch: BatchedMesh;
  instance: number;
  colour: Color;
}

export interface ModelElement extends ElementInfo {
  fileId: string;
  sceneId: string;
  box: Box3;
  parts: Part[];
  isShown: boolean;
}

interface Piece {
  mesh: Mesh;
  matrix: Matrix4;
  element: ModelElement;
}

export interface LoadedFile {
  fileId: string;
  sceneId: string;
  scene: Object3D;
}

const firstMaterial = (material: Material | Material[]) =>
  (Array.isArray(material) ? material[0] : material) as MeshStandardMaterial;

const infoOf = (node: Object3D | null): ElementInfo | undefined =>
  node ? (node.userData.elementId ? (node.userData as ElementInfo) : infoOf(node.parent)) : undefined;

/**
 * The elements of some models. What looks alike is drawn at once, however many elements there are, and each element can
 * still be hidden and coloured.
 */
export class ModelElements {
  readonly group = new Group();
  readonly all: ModelElement[] = [];
  readonly bounds = new Box3();
  private readonly byInstance = new Map<BatchedMesh, ModelElement[]>();

  constructor(files: LoadedFile[]) {
    const pieces = files.flatMap((file) => this.readFile(file));
    const isGlass = ({ mesh }: Piece) => firstMaterial(mesh.material).opacity < 1;
    this.draw(
      pieces.filter((piece) => !isGlass(piece)),
      1,
    );
    this.draw(pieces.filter(isGlass), 0.4);
    for (const { box } of this.all) this.bounds.union(box);
  }

  private readFile({ fileId, sceneId, scene }: LoadedFile): Piece[] {
    const known = new Map<string, ModelElement>();
    const pieces: Piece[] = [];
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
      known.set(info.elementId, element);
      element.box.expandByObject(node);
      pieces.push({ mesh: node, matrix: node.matrixWorld, element });
    });
    return pieces;
  }

  private draw(pieces: Piece[], opacity: number): void {
    if (!pieces.length) return;
    const shapes = new Map(pieces.map(({ mesh }) => [mesh.geometry.uuid, withEdges(mesh.geometry)]));
    const corners = [...shapes.values()].reduce((sum, shape) => sum + shape.getAttribute('position').count, 0);
    const batch = new BatchedMesh(pieces.length, corners, 0, elementMaterial(opacity));
    // Most of a building is in the picture most of the time, so that looking for what is not costs more than it saves.
    batch.perObjectFrustumCulled = false;
    batch.sortObjects = false;
    const ids = new Map([...shapes].map(([uuid, shape]) => [uuid, batch.addGeometry(shape)]));
    const owners: ModelElement[] = [];
    for (const { mesh, matrix, element } of pieces) {
      const instance = batch.addInstance(ids.get(mesh.geometry.uuid) as number);
      const colour = firstMaterial(mesh.material).color.clone();
      batch.setMatrixAt(instance, matrix);
      batch.setColorAt(instance, colour);
      element.parts.push({ batch, instance, colour });
      owners[instance] = element;
    }
    this.byInstance.set(batch, owners);
    this.group.add(batch);
  }

  at(batch: Object3D, instance: number | undefined): ModelElement | undefined {
    return this.byInstance.get(batch as BatchedMesh)?.[instance ?? -1];
  }

  find(elementId: string | undefined, fileId?: string): ModelElement | undefined {
    return this.all.find((one) => one.elementId === elementId && (!fileId || one.fileId === fileId));
  }

  show(isShown: (element: ModelElement) => boolean): void {
    for (const element of this.all) {
      const shown = isShown(element);
      if (shown === element.isShown) continue;
      element.isShown = shown;
      for (const { batch, instance } of element.parts) batch.setVisibleAt(instance, shown);
    }
  }

  /** Without a colour an element gets its own back. */
  colour(element: ModelElement, colour?: Color): void {
    for (const { batch, instance, colour: own } of element.parts) batch.setColorAt(instance, colour ?? own);
  }

  dispose(): void {
    for (const batch of this.byInstance.keys()) {
      (batch.material as Material).dispose();
      batch.dispose();
    }
  }
}
