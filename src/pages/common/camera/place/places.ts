import { type Id, sameId } from '#/core/ids';

/** A room with all that it stands in, as the opening page sends it. */
export interface PlaceRow {
  buildingId?: Id;
  buildingName?: string;
  unitId?: Id;
  unitName?: string;
  floorId?: Id;
  floorName?: string;
  id?: Id;
  name?: string;
  /** What kind of room it is. */
  attribute?: string;
}

export interface PlaceEntry {
  value: Id;
  label: string;
}

/** Building, unit, floor and room, as far as they are chosen. */
export type PlaceChoice = readonly Id[];

const levels = [
  { id: 'buildingId', name: 'buildingName' },
  { id: 'unitId', name: 'unitName' },
  { id: 'floorId', name: 'floorName' },
  { id: 'id', name: 'name' },
] as const;

const within = (rows: readonly PlaceRow[], choice: PlaceChoice) =>
  rows.filter((row) => choice.every((id, level) => sameId(row[levels[level]?.id ?? 'id'], id)));

/** What there is to choose from, level by level, down to the one after the last choice. */
export const columnsOf = (rows: readonly PlaceRow[], choice: PlaceChoice): PlaceEntry[][] =>
  levels.slice(0, choice.length + 1).flatMap(({ id, name }, level) => {
    const entries = new Map<string, PlaceEntry>();
    for (const row of within(rows, choice.slice(0, level))) {
      const value = row[id];
      // The first name counts where several are given.
      if (value && !entries.has(String(value))) entries.set(String(value), { value, label: row[name] ?? '' });
    }
    return entries.size ? [[...entries.values()]] : [];
  });

/** Choosing an entry again takes it back, with everything below it. */
export const choosePlace = (choice: PlaceChoice, level: number, value: Id): PlaceChoice =>
  sameId(choice[level], value) ? choice.slice(0, level) : [...choice.slice(0, level), value];

const chosenLevels = (choice: PlaceChoice) => levels.slice(0, choice.length);

export const placeText = (rows: readonly PlaceRow[], choice: PlaceChoice): string => {
  const [row] = within(rows, choice);
  const names = chosenLevels(choice).flatMap(({ name }) => row?.[name] || []);
  return names.join(' ') || '-';
};

/** The record that goes with the photo; it names only what is chosen. */
export const placeRecord = (rows: readonly PlaceRow[], choice: PlaceChoice): PlaceRow => {
  const [row] = within(rows, choice);
  const fields = chosenLevels(choice).flatMap(({ id, name }) => [id, name] as const);
  const record = Object.fromEntries(fields.map((field) => [field, row?.[field]]));
  return choice.length === levels.length ? { ...record, attribute: row?.attribute } : record;
};
