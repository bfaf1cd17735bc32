import {
  type Box3,
  CanvasTexture,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';

/** A soft shadow that is darkest in the centre. */
function shadow(): CanvasTexture {
  const canvas = document.createElement('canvas');
  canvas.width = 128;
  canvas.height = 128;
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const gradient = context.createRadialGradient(64, 64, 18, 64, 64, 64);
  gradient.addColorStop(0, 'rgba(30,41,59,0.42)');
  gradient.addColorStop(0.55, 'rgba(30,41,59,0.2)');
  gradient.addColorStop(1, 'rgba(30,41,59,0)');
  context.fillStyle = gradient;
  context.fillRect(0, 0, 128, 128);
  return new CanvasTexture(canvas);
}

/** Daylight, and the ground below the building. */
export function surroundings(bounds: Box3): Group {
  const size = bounds.getSize(new Vector3());
  const middle = bounds.getCenter(new Vector3());
  const sky = new HemisphereLight('#ffffff', '#8d99a8', 2.1);
  // By default the light comes from above along y, but here z points upwards.
  sky.position.set(0, 0, 1);
  const sun = new DirectionalLight('#fff4e0', 2);
  sun.position.set(0.75, -1, 0.9);
  const ground = new Mesh(
    new PlaneGeometry(size.x * 2 + size.z * 0.3, size.y * 2 + size.z * 0.3),
    new MeshBasicMaterial({ map: shadow(), transparent: true, depthWrite: false }),
  );
  ground.position.set(middle.x, middle.y, bounds.min.z - size.z / 1000);
  ground.renderOrder = -1;
  const group = new Group();
  group.add(sky, sun, ground);
  return group;
}
