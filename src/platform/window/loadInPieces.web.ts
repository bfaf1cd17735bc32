/** Loads the client's code, and lets the browser render and respond before each piece. */
export const loadInPieces = async (pieces: (() => unknown)[]): Promise<void> => {
  for (const load of pieces) {
    await new Promise((done) => setTimeout(done));
    load();
  }
};
