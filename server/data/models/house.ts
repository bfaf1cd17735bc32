/** The measures that the structure, the fittings and the services of one house share. */
export interface House {
  /** The project's building, and its name. */
  buildingId: number;
  name: string;
  /** Bays along the street. */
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

/** Where the bay with stairs and lift begins, in the middle of the house at its back. */
export const coreStart = ({ bays }: House) => Math.floor(bays / 2) * bay;

interface Place {
  id: string;
  name: string;
  /** Corners of its floor. */
  min: { x: number; y: number };
  max: { x: number; y: number };
}

/** A flat on either side of the core, which lies behind a lobby. */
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
