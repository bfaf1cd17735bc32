/** The server sends ids as numbers or as texts, sometimes both for the same record. */
export type Id = string | number;

/** Compares two ids by what they name; a missing id equals nothing. */
export const sameId = (a: Id | null | undefined, b: Id | null | undefined): boolean =>
  a !== null && a !== undefined && b !== null && b !== undefined && String(a) === String(b);
