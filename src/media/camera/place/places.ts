import { type Id, sameId } from '#/core/ids';

/** A room with its building, unit and floor, as the opening page sends it. */
export interface PlaceRow {
  buildingId?: Id;
  buildingName?: string;
  unitId?: Id;
  unitName?: string;
  floorId?: Id;
  floorName?: string;
  id?: Id;
  name?: string;
  /** Type of the room. */
  attribute?: string;
}

interface PlaceEntry {
  value: Id;
  label: string;
}

/** The entries to choose from at one level. */
export interface PlaceColumn {
  level: number;
  entries: PlaceEntry[];
}

/** The chosen building, unit, floor and room. A level without entries stays undefined. */
export type PlaceChoice = readonly (Id | undefined)[];

const levels = [
  { id: 'buildingId', name: 'buildingName' },
  { id: 'unitId', name: 'unitName' },
  { id: 'floorId', name: 'floorName' },
  { id: 'id', name: 'name' },
] as const;

/** A place without a unit or floor, such as a basement, appears under each of them. */
const isBelowChoice = ({ id, buildingId, unitId, floorId }: PlaceRow, choice: PlaceChoice) =>
  [buildingId, unitId || choice[1], floorId || choice[2], id].every(
    (place, level) => choice[level] === undefined || sameId(place, choice[level]),
  );

const rowsBelowChoice = (rows: readonly PlaceRow[], choice: PlaceChoice) =>
  rows.filter((row) => isBelowChoice(row, choice));

const entriesOf = (rows: readonly PlaceRow[], level: number): PlaceEntry[] => {
  const { id, name } = levels[level] ?? levels[0];
  const entries = new Map<string, PlaceEntry>();
  for (const row of rows) {
    const value = row[id];
    // If the rows give several names, the first one counts.
    if (value && !entries.has(String(value))) entries.set(String(value), { value, label: row[name] ?? '' });
  }
  return [...entries.values()];
};

/** The columns to choose from: one for each level that has entries, down to the first one without a choice. */
export const columnsOf = (rows: readonly PlaceRow[], choice: PlaceChoice): PlaceColumn[] => {
  const columns: PlaceColumn[] = [];
  for (const level of levels.keys()) {
    const entries = entriesOf(rowsBelowChoice(rows, choice.slice(0, level)), level);
    if (entries.length) columns.push({ level, entries });
    if (entries.length && choice[level] === undefined) break;
  }
  return columns;
};

/** Choosing the same entry again deselects it and everything below it. */
export const choosePlace = (choice: PlaceChoice, level: number, value: Id): PlaceChoice => {
  const above = Array.from({ length: level }, (_, index) => choice[index]);
  return sameId(choice[level], value) ? above : [...above, value];
};

/** The chosen entries, as the columns show them. */
const chosenIn = (rows: readonly PlaceRow[], choice: PlaceChoice) =>
  columnsOf(rows, choice).flatMap(({ level, entries }) => {
    const entry = entries.find(({ value }) => sameId(value, choice[level]));
    return entry ? [{ ...entry, fields: levels[level] ?? levels[0] }] : [];
  });

export const placeText = (rows: readonly PlaceRow[], choice: PlaceChoice): string =>
  chosenIn(rows, choice)
    .flatMap(({ label }) => label || [])
    .join(' ') || '-';

/** The record that is sent with the photo. It contains only the chosen levels. */
export const placeRecord = (rows: readonly PlaceRow[], choice: PlaceChoice): PlaceRow => {
  const chosen = chosenIn(rows, choice);
  const record = Object.fromEntries(
    chosen.flatMap(({ fields, value, label }) => [
      [fields.id, value],
      [fields.name, label],
    ]),
  );
  const isRoom = chosen.at(-1)?.fields.id === 'id';
  return isRoom ? { ...record, attribute: rowsBelowChoice(rows, choice)[0]?.attribute } : record;
};
