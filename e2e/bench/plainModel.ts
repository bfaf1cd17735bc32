/*
 * Draws models in the page with three.js alone and puts two functions on window for callers
 * outside this module. One fills a batch with scaled unit boxes and returns a function that moves
 * the camera and draws a frame; the other loads a glTF file and draws a single frame. Both append
 * a canvas of their own and treat z as up.
 */
import {
  BatchedMesh,
  BoxGeometry,
  DirectionalLight,
  HemisphereLight,
  Matrix4,
  MeshLambertMaterial,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { MeshoptDecoder } from 'three/examples/jsm/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/examples/jsm/loaders/GLTFLoader.js';

function makeRenderer(): WebGLRenderer {
  const renderer = new WebGLRenderer({ antialias: true });
  renderer.setSize(innerWidth, innerHeight);
  document.body.append(renderer.domElement);
  return renderer;
}

type Box = { min: number[]; max: number[] };

/** Draws the boxes with the drawing library alone. Each call of the result turns them a little. */
function drawPlainly(boxes: Box[], eye: Vector3, target: Vector3): () => void {
  const renderer = makeRenderer();
  // A box has 4 vertices on each of 6 faces and 2 triangles a face, hence 24 vertices and 36
  // indices. With less room, addGeometry throws.
  const batch = new BatchedMesh(boxes.length, 24, 36, new MeshLambertMaterial());
  const shape = batch.addGeometry(new BoxGeometry(1, 1, 1));
  for (const { min, max } of boxes) {
    const [low, high] = [new Vector3(...min), new Vector3(...max)];
    const size = high.clone().sub(low);
    // low.add changes low itself, so size must be taken first. From [0,0,0] to [2,4,6], the unit
    // box becomes 2 by 4 by 6 around (1,2,3).
    const place = new Matrix4().makeTranslation(low.add(high).divideScalar(2)).scale(size);
    batch.setMatrixAt(batch.addInstance(shape), place);
  }
  const scene = new Scene();
  scene.add(batch, new HemisphereLight(), new DirectionalLight());
  const camera = new PerspectiveCamera(38, innerWidth / innerHeight, 0.1, 1000);
  camera.up.set(0, 0, 1);
  const offset = new Vector3().copy(eye).sub(target);
  return () => {
    // A step is 7.5 degrees, so 48 calls make a full turn. The offset accumulates the steps.
    offset.applyAxisAngle(camera.up, Math.PI / 24);
    camera.position.copy(target).add(offset);
    camera.lookAt(target.x, target.y, target.z);
    renderer.render(scene, camera);
  };
}

/** Shows a file with the drawing library alone. */
async function loadPlainly(address: string): Promise<void> {
  const { scene } = await new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).loadAsync(address);
  scene.add(new HemisphereLight(), new DirectionalLight());
  const camera = new PerspectiveCamera(38, innerWidth / innerHeight, 0.1, 1000);
  camera.position.set(60, -150, 90);
  camera.up.set(0, 0, 1);
  camera.lookAt(60, 40, 30);
  makeRenderer().render(scene, camera);
}

Object.assign(window, { drawPlainly, loadPlainly });
