import { Box3, MathUtils, PerspectiveCamera, Vector3 } from 'three';
import { OrbitControls } from 'three/examples/jsm/controls/OrbitControls.js';
import type { Place, Viewpoint } from '../viewerRecords';

const plain = ({ x, y, z }: Vector3) => {
  const rounded = (value: number) => Math.round(value * 1000) / 1000;
  return { x: rounded(x), y: rounded(y), z: rounded(z) };
};

const direction = (turn: number, rise: number): Vector3 => {
  const [angle, height] = [MathUtils.degToRad(turn), MathUtils.degToRad(rise)];
  return new Vector3(Math.sin(angle) * Math.cos(height), -Math.cos(angle) * Math.cos(height), Math.sin(height));
};

const buttonsHeight = 84;
/** In lower windows the buttons are at the side of the building. */
const lowWindow = 480;

/** A view from the street, slightly from the side and from above. */
const fromStreet = direction(22, 23);
const fromAbove = direction(12, 62);

/** The camera on a model, controlled by fingers, mouse or keys. */
export class ModelCamera {
  readonly camera = new PerspectiveCamera(38, 1, 0.1, 1000);
  readonly controls: OrbitControls;
  private home = new Box3();

  constructor(
    canvas: HTMLCanvasElement,
    /** The view has changed and has to be rendered. */
    private readonly onMove: () => void,
    /** The user has stopped moving the view. */
    onRest: () => void,
  ) {
    this.camera.up.set(0, 0, 1);
    this.controls = new OrbitControls(this.camera, canvas);
    this.controls.zoomToCursor = true;
    this.controls.addEventListener('change', onMove);
    this.controls.addEventListener('end', onRest);
    canvas.addEventListener('keydown', (event) => {
      if (!this.press(event.key)) return;
      event.preventDefault();
      onRest();
    });
  }

  private press(key: string): boolean {
    const step = Math.PI / 24;
    const moves: Record<string, () => void> = {
      ArrowLeft: () => this.orbit(-step, 0),
      ArrowRight: () => this.orbit(step, 0),
      ArrowUp: () => this.orbit(0, -step),
      ArrowDown: () => this.orbit(0, step),
      '+': () => this.approach(0.85),
      '=': () => this.approach(0.85),
      '-': () => this.approach(1 / 0.85),
      Home: () => this.goHome(),
    };
    moves[key]?.();
    return key in moves;
  }

  private place(offset: Vector3): void {
    this.camera.position.copy(this.controls.target).add(offset);
    this.controls.update();
    this.onMove();
  }

  orbit(turn: number, rise: number): void {
    const offset = this.camera.position.clone().sub(this.controls.target);
    const across = new Vector3().crossVectors(this.camera.up, offset).normalize();
    const raised = offset.clone().applyAxisAngle(across, rise);
    // Beyond the zenith the picture would be upside down.
    const isUpright = raised.angleTo(this.camera.up) > 0.05 && raised.angleTo(this.camera.up) < Math.PI - 0.05;
    this.place((isUpright ? raised : offset).applyAxisAngle(this.camera.up, turn));
  }

  private approach(factor: number): void {
    this.place(this.camera.position.clone().sub(this.controls.target).multiplyScalar(factor));
  }

  setHome(box: Box3): void {
    this.home = box;
    const size = box.getSize(new Vector3()).length();
    this.camera.near = size / 2000;
    this.camera.far = size * 20;
    this.controls.minDistance = size / 200;
    this.controls.maxDistance = size * 6;
    this.goHome();
  }

  goHome(): void {
    this.frame(this.home, fromStreet);
  }

  /** Moves the camera as close to a box as the window allows. */
  frame(box: Box3, from: Vector3 = fromAbove, margin = 1.04): void {
    const middle = box.getCenter(new Vector3());
    const right = new Vector3().crossVectors(this.camera.up, from).normalize();
    const up = new Vector3().crossVectors(from, right);
    const whole = Math.tan(MathUtils.degToRad(this.camera.fov / 2));
    const wide = whole * this.camera.aspect;
    // The buttons cover the bottom of the picture, but its centre stays that of the window.
    const height = this.controls.domElement?.clientHeight || 1;
    const tall = height > lowWindow ? whole * (1 - (2 * buttonsHeight) / height) : whole;
    let distance = this.camera.near * 2;
    for (const x of [box.min.x, box.max.x]) {
      for (const y of [box.min.y, box.max.y]) {
        for (const z of [box.min.z, box.max.z]) {
          const corner = new Vector3(x, y, z).sub(middle);
          const needed = Math.max(Math.abs(corner.dot(right)) / wide, Math.abs(corner.dot(up)) / tall);
          distance = Math.max(distance, corner.dot(from) + needed * margin);
        }
      }
    }
    this.controls.target.copy(middle);
    this.place(from.clone().multiplyScalar(distance));
  }

  /** Like `frame`, but keeps the current direction. */
  comeNearer(box: Box3): void {
    this.frame(box, this.camera.position.clone().sub(this.controls.target).normalize());
  }

  /** Sets the centre of rotation to the distance of this place. The picture itself does not change yet. */
  turnAround({ x, y, z }: Place): void {
    const forward = this.camera.getWorldDirection(new Vector3());
    const distance = new Vector3(x, y, z).sub(this.camera.position).dot(forward);
    this.controls.target.copy(this.camera.position).addScaledVector(forward, distance);
  }

  get viewpoint(): Viewpoint {
    return { eye: plain(this.camera.position), target: plain(this.controls.target) };
  }

  restore({ eye, target }: Viewpoint): void {
    this.controls.target.set(target.x, target.y, target.z);
    this.place(new Vector3(eye.x, eye.y, eye.z).sub(this.controls.target));
  }

  /** Whether a place is visible in the window, and not covered by the buttons at the bottom. */
  sees(place: Place): boolean {
    const { x, y, z } = new Vector3().copy(place).project(this.camera);
    return z < 1 && Math.abs(x) < 0.9 && y < 0.85 && y > -0.7;
  }

  /** Turns towards a place without moving, so that no wall gets in between. */
  keepInSight(place: Place): void {
    if (!this.sees(place)) this.restore({ eye: this.camera.position, target: place });
  }

  resize(width: number, height: number): void {
    this.camera.aspect = width / height;
    this.camera.updateProjectionMatrix();
  }

  dispose(): void {
    this.controls.dispose();
  }
}
