/** Reads the client's code. The system expects all of it at once. */
export const loadInPieces = (pieces: (() => unknown)[]): void => {
  for (const load of pieces) load();
};
