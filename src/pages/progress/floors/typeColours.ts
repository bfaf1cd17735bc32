import { type Id, sameId } from '#/core/ids';
import type { FloorProgressRow, Stage } from '#/services/progress';

const palette = [
  '#3EA8F4',
  '#5CAFE1',
  '#FCCB3C',
  '#90CAF8',
  '#9A91EA',
  '#DD9F60',
  '#64D5FF',
  '#648DFF',
  '#FFA61F',
  '#42A6F5',
  '#789DFF',
  '#CCD633',
  '#427DCD',
  '#A7C1FF',
  '#6DB942',
];
const colourAt = (place: number) => palette[place % palette.length] ?? '';

interface TypeColour {
  color: string;
  /** Index of the type in the whole list. */
  index: number;
}

type TypeColours = Record<string, TypeColour>;

/** Gives each type of work its own colour, as long as there are enough. The main structure always has the first one. */
export function assignInspectionTypeColours(types: readonly Stage[]): TypeColours {
  const colours: TypeColours = {};
  let place = 1;
  for (const [index, { id, name }] of types.entries()) {
    if (types.some(({ parentId }) => parentId && sameId(parentId, id))) continue;
    colours[String(id)] = { color: colourAt(name === '主体' ? 0 : place++), index };
  }
  return colours;
}

export interface ColouredFloor extends FloorProgressRow {
  color?: TypeColour;
}

/** Types that are missing in the list are coloured from the first colour on. */
export function colourFloors(rows: readonly FloorProgressRow[], known: TypeColours): ColouredFloor[] {
  const colours = { ...known };
  const listed = Object.keys(known).length;
  let place = 0;
  const colourOf = (id: Id) => {
    colours[String(id)] ??= { color: colourAt(place++), index: listed + place };
    return colours[String(id)];
  };
  return rows.map((row) => ({ ...row, color: row.inspectionTypeId ? colourOf(row.inspectionTypeId) : undefined }));
}

export interface LegendEntry extends TypeColour {
  name: string;
}

/** The types that some floors have reached, in the order of the list. */
export function legendOf(floors: readonly ColouredFloor[]): LegendEntry[] {
  const entries = new Map<string, LegendEntry>();
  for (const { inspectionTypeName: name, color } of floors) {
    if (name && color && !entries.has(name)) entries.set(name, { name, ...color });
  }
  return [...entries.values()].sort((a, b) => a.index - b.index);
}
