/** Dimensions that the structure, fittings and services of a house share. */
export interface House {
  /** Id and name of the project's building. */
  buildingId: number;
  name: string;
  /** Number of bays along the street. */
  bays: number;
  floors: number;
}

export const bay = 6;
export const depth = 12;
export const storey = 3;
export const slabThickness = 0.2;

export interface Level {
  id: string;
  name: string;
  number: number;
  elevation: number;
}

export const levelsOf = ({ floors }: House): Level[] =>
  Array.from({ length: floors }, (_, index) => ({
    id: `L${index + 1}`,
    name: `${index + 1}层`,
    number: index + 1,
    elevation: index * storey,
  }));

export const lengthOf = ({ bays }: House) => bays * bay;

/** Start of the bay with the stairs and the lift, in the middle of the house at the back. */
export const coreStart = ({ bays }: House) => Math.floor(bays / 2) * bay;

interface Place {
  id: string;
  name: string;
  /** Corners of the place's floor area. */
  min: { x: number; y: number };
  max: { x: number; y: number };
}

/** The rooms and areas of a floor: a flat on each side of the core, and a lobby in front of the core. */
export function placesOf(house: House, { number }: Level): { rooms: Place[]; areas: Place[] } {
  const start = coreStart(house);
  const place = (id: string, name: string, x: [number, number], y: [number, number]): Place => ({
    id,
    name,
    min: { x: x[0], y: y[0] },
    max: { x: x[1], y: y[1] },
  });
  return {
    rooms: [
      place(`R${number}01`, `${number}01室`, [0, start], [0, depth]),
      place(`R${number}02`, `${number}02室`, [start + bay, lengthOf(house)], [0, depth]),
    ],
    areas: [
      place(`A${number}`, '核心筒', [start, start + bay], [depth / 2, depth]),
      place(`A${number}0`, '电梯厅', [start, start + bay], [0, depth / 2]),
    ],
  };
}
