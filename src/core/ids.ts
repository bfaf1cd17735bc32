/** The server sends ids as numbers or as texts, sometimes both for the same record. */
export type Id = string | number;

/** Compares two ids by what they name; a missing id equals nothing. */
export const sameId = (a: Id | null | undefined, b: Id | null | undefined): boolean =>
  a !== null && a !== undefined && b !== null && b !== undefined && String(a) === String(b);

/** The id of a record that only this device knows, by the form or the number that will make it. */
export const localId = (key: Id): string => `_${key}`;

export const localKey = (id: Id): string => String(id).slice(1);

export const isLocalId = (id: Id | null | undefined): boolean => String(id ?? '').startsWith('_');

/** Names something that has no id yet, such as a change while nobody knows whether the server has made it. */
export const newKey = (): string => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;
