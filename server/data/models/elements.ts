/** In metres. x runs along the street, y away from it, and z upwards. */
export type Point = [x: number, y: number, z: number];

export interface Solid {
  shape: 'box' | 'pipe';
  min: Point;
  max: Point;
  material: Material;
}

export const materials = {
  concrete: [0.8, 0.79, 0.76, 1],
  slab: [0.69, 0.71, 0.73, 1],
  column: [0.6, 0.66, 0.72, 1],
  beam: [0.66, 0.7, 0.74, 1],
  core: [0.74, 0.68, 0.62, 1],
  brick: [0.86, 0.74, 0.62, 1],
  white: [0.94, 0.94, 0.92, 1],
  frame: [0.3, 0.34, 0.38, 1],
  glass: [0.5, 0.72, 0.85, 0.45],
  door: [0.58, 0.42, 0.3, 1],
  metal: [0.7, 0.74, 0.77, 1],
  water: [0.2, 0.5, 0.85, 1],
  fire: [0.85, 0.25, 0.2, 1],
  air: [0.45, 0.72, 0.6, 1],
  power: [0.9, 0.65, 0.2, 1],
} satisfies Record<string, [number, number, number, number]>;

export type Material = keyof typeof materials;

/** Type of an element: its name and its position in the component tree. */
export interface Kind {
  name: string;
  specialty: '结构' | '建筑' | '机电';
  category: [id: string, name: string];
  family: string;
  type: string;
  /** Only for building services. Empty if no system was set. */
  system?: string;
  grade?: string;
}

export interface ModelElement extends Kind {
  id: string;
  /** Name of the floor. */
  level: string;
  solids: Solid[];
}

export const box = (material: Material, min: Point, max: Point): Solid => ({ shape: 'box', min, max, material });

/** A round pipe along the longest side of its box. */
export const pipe = (material: Material, min: Point, max: Point): Solid => ({ shape: 'pipe', min, max, material });

export const boundsOf = (solids: Solid[]) => {
  const side = (pick: 'min' | 'max', axis: number) => Math[pick](...solids.map((one) => one[pick][axis] as number));
  const corner = (pick: 'min' | 'max') => ({ x: side(pick, 0), y: side(pick, 1), z: side(pick, 2) });
  return { min: corner('min'), max: corner('max') };
};

/** Numbers the elements in the given order. */
export const numbered = (prefix: string, elements: Omit<ModelElement, 'id'>[]): ModelElement[] =>
  elements.map((element, index) => ({ id: `${prefix}${index + 1}`, ...element }));
