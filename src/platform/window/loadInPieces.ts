/** Loads the client's code at once, as the system expects. */
export const loadInPieces = (pieces: (() => unknown)[]): void => {
  for (const load of pieces) load();
};
