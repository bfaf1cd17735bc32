/** The server sends ids as numbers or as texts, sometimes both for the same record. */
export type Id = string | number;

/** Compares two ids regardless of their type. A missing id equals nothing. */
export const sameId = (a: Id | null | undefined, b: Id | null | undefined): boolean =>
  a !== null && a !== undefined && b !== null && b !== undefined && String(a) === String(b);

/** Like `sameId` with any of these ids, for many comparisons. */
export const isOneOfIds = (ids: readonly (Id | null | undefined)[]): ((id: Id) => boolean) => {
  const known = new Set(ids.filter((id) => id !== null && id !== undefined).map(String));
  return (id) => known.has(String(id));
};

/** Id for a record that exists only on this device, made from the key of the form or task that will create it. */
export const localId = (key: Id): string => `_${key}`;

export const localKey = (id: Id): string => String(id).slice(1);

export const isLocalId = (id: Id | null | undefined): boolean => String(id ?? '').startsWith('_');

/** Creates a unique key for something without an id, for example a change that may not have reached the server. */
export const newKey = (): string => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;
