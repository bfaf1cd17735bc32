/**
 * The running downloads into the store of bills. The details and photos of a bill are stored before its row names them.
 */
const arriving = new Set<Promise<unknown>>();
let tidying: Promise<void> | undefined;

/** Runs a download into the store, but not while files are being removed. */
export const arrive = async (bring: () => Promise<void>): Promise<void> => {
  while (tidying) await tidying.catch(() => undefined);
  const arrival = bring();
  arriving.add(arrival);
  await arrival.finally(() => arriving.delete(arrival));
};

/** Removes files that no row names, after all running downloads have stored their rows. */
export const tidyUp = async (remove: () => Promise<void>): Promise<void> => {
  while (tidying) await tidying.catch(() => undefined);
  tidying = Promise.allSettled(arriving)
    .then(remove)
    .finally(() => {
      tidying = undefined;
    });
  await tidying;
};
